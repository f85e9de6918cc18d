import { useCallback, useState } from 'react';
import type { FieldErrors } from '#/admission/engine/weightTexts';

/** What a form holds, and what is wrong with it. A change takes the errors of what it touches away. */
export function useDraft<Draft extends object>(first: () => Draft) {
  const [draft, setDraft] = useState(first);
  const [errors, setErrors] = useState<FieldErrors>({});
  /** `touched` names further errors than those of the changed fields. */
  const change = useCallback((patch: Partial<Draft>, touched: readonly string[] = []) => {
    const mended = [...Object.keys(patch), ...touched];
    setDraft((before) => ({ ...before, ...patch }));
    setErrors((before) =>
      mended.some((key) => before[key])
        ? Object.fromEntries(Object.entries(before).filter(([key]) => !mended.includes(key)))
        : before,
    );
  }, []);
  return { draft, setDraft, errors, setErrors, change };
}
