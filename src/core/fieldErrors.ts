import type { z } from 'zod';

/** One message for each wrong field, by the field's path; empty if everything is right. */
export type FieldErrors = Partial<Record<string, string>>;

/** Keeps the first message of each field. */
export function errorsOf({ issues }: z.ZodError): FieldErrors {
  const errors: FieldErrors = {};
  for (const { path, message } of issues) errors[path.join('.')] ??= message;
  return errors;
}
