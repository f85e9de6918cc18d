import { useCallback, useEffect, useState } from 'react';
import type { z } from 'zod';
import { errorsOf, type FieldErrors } from '#/core/fieldErrors';
import { focusFirstMarked } from './markedFields';

/**
 * The content of a form and its errors. With a schema, every change after the first submit checks the whole form again;
 * without one, a change clears the errors of the fields that it touches.
 */
export function useDraft<Draft extends object, Valid = Draft>(first: () => Draft, schema?: z.ZodType<Valid>) {
  const [{ draft, errors }, set] = useState(() => ({ draft: first(), errors: {} as FieldErrors, isChecked: false }));
  const [refusals, setRefusals] = useState(0);
  useEffect(() => {
    if (refusals > 0) focusFirstMarked();
  }, [refusals]);

  /** `touched` names further errors than those of the changed fields. */
  const change = useCallback(
    (patch: Partial<Draft>, touched: readonly string[] = []) =>
      set((before) => {
        const next = { ...before.draft, ...patch };
        if (schema) return { ...before, draft: next, errors: before.isChecked ? errorsIn(schema, next) : {} };
        const mended = [...Object.keys(patch), ...touched];
        const left = Object.entries(before.errors).filter(([name]) => !mended.includes(name));
        return { ...before, draft: next, errors: Object.fromEntries(left) };
      }),
    [schema],
  );
  const setDraft = useCallback((next: Draft) => set((before) => ({ ...before, draft: next })), []);
  /** Also focuses the first field with an error. */
  const setErrors = useCallback((found: FieldErrors) => {
    set((before) => ({ ...before, errors: found, isChecked: true }));
    if (Object.keys(found).length > 0) setRefusals((count) => count + 1);
  }, []);

  /** For a `TextField`. */
  const field = (name: keyof Draft & string) => ({
    value: String(draft[name]),
    error: errors[name],
    onChangeText: (text: string) => change({ [name]: text } as Partial<Draft>),
  });
  /** Checks the form, and calls `then` with the values from the schema if there are no errors. */
  const submit = (then: (valid: Valid) => unknown) => {
    const checked = schema?.safeParse(draft);
    setErrors(checked?.error ? errorsOf(checked.error) : {});
    if (checked?.success) then(checked.data);
  };
  return { draft, setDraft, errors, setErrors, change, field, submit };
}

const errorsIn = (schema: z.ZodType, draft: unknown) => {
  const { error } = schema.safeParse(draft);
  return error ? errorsOf(error) : {};
};
