import type { z } from 'zod';

/** One message for each field that is wrong; empty when all is well. */
export type FieldErrors = Partial<Record<string, string>>;

/** The first message of each field. */
export function errorsOf({ issues }: z.ZodError): FieldErrors {
  const errors: FieldErrors = {};
  for (const { path, message } of issues) errors[path.join('.')] ??= message;
  return errors;
}
