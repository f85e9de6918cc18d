/** A record that answers every read, name test and spreading from whatever record is current at that moment. */
export const readThrough = <T extends object>(current: () => T) =>
  new Proxy({} as T, {
    get: (_view, name) => Reflect.get(current(), name),
    has: (_view, name) => Reflect.has(current(), name),
    ownKeys: () => Reflect.ownKeys(current()),
    getOwnPropertyDescriptor(_view, name) {
      const property = Reflect.getOwnPropertyDescriptor(current(), name);
      // A view may only show properties that could still change.
      return property && { ...property, configurable: true };
    },
  });
