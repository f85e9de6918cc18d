/** A phone has the whole app. */
export const keepOffline = () => undefined;
