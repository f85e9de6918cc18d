import { z } from 'zod';

type Fields = Record<string, unknown>;
const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;

/** Scores in two lists are matched by their factor, other entries by their id. */
const matchKeyOf = (entry: unknown) => (isObject(entry) ? (entry.factor ?? entry.id) : undefined);

/**
 * Adds to a new value the fields of the stored one that the schema doesn't know, at any depth: a later version of the
 * app has saved them.
 */
export function withLaterFields<Value>(schema: z.ZodType, stored: unknown, value: Value): Value {
  if (schema instanceof z.ZodNullable || schema instanceof z.ZodOptional)
    return withLaterFields(schema.unwrap() as z.ZodType, stored, value);
  if (schema instanceof z.ZodArray && Array.isArray(stored) && Array.isArray(value))
    return value.map((entry) => {
      const before = stored.find((one) => matchKeyOf(entry) !== undefined && matchKeyOf(one) === matchKeyOf(entry));
      return withLaterFields(schema.element as z.ZodType, before, entry);
    }) as Value;
  if (!(schema instanceof z.ZodObject) || !isObject(stored) || !isObject(value)) return value;
  const known = Object.entries<z.ZodType>(schema.shape).flatMap(([name, part]) =>
    name in value ? [[name, withLaterFields(part, stored[name], value[name])]] : [],
  );
  const later = Object.entries(stored).filter(([name]) => !(name in schema.shape));
  return { ...Object.fromEntries(later), ...value, ...Object.fromEntries(known) };
}
