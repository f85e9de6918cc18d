import type { z } from 'zod';

type Path = readonly PropertyKey[];

/** What is left of a value once everything that its schema refuses has been taken out, as little as possible at a time. */
export function salvage<T>(schema: z.ZodType<T>, value: unknown): T | undefined {
  const remains = structuredClone(value);
  for (;;) {
    const result = schema.safeParse(remains);
    if (result.success) return result.data;
    const faulty = new Map(
      result.error.issues.map(({ path }) => {
        const existing = pathToWhatExists(remains, path);
        return [JSON.stringify(existing), existing] as const;
      }),
    );
    if (faulty.has('[]')) return undefined;
    for (const path of [...faulty.values()].sort(lastFirst)) takeOut(remains, path);
  }
}

const at = (value: unknown, path: Path) =>
  path.reduce<unknown>((within, name) => (within as Record<PropertyKey, unknown> | undefined)?.[name], value);

/** A missing field can't be taken out: what should have held it goes instead. */
const pathToWhatExists = (value: unknown, path: Path): Path =>
  path.length > 0 && at(value, path) === undefined ? pathToWhatExists(value, path.slice(0, -1)) : path;

/** From the back and from the inside, so that taking one out moves none of the others. */
function lastFirst(a: Path, b: Path) {
  const fork = a.findIndex((name, depth) => name !== b[depth]);
  if (fork === -1 || fork >= b.length) return b.length - a.length;
  return (a[fork] as string | number) > (b[fork] as string | number) ? -1 : 1;
}

function takeOut(value: unknown, path: Path) {
  const holder = at(value, path.slice(0, -1));
  const name = path[path.length - 1] as PropertyKey;
  if (Array.isArray(holder)) holder.splice(Number(name), 1);
  else delete (holder as Record<PropertyKey, unknown>)[name];
}
