import { useCallback, useState } from 'react';
import type { UserAcademicProfile } from '#/admission/data/studentSchemas';
import { editScore, rebaseScoreDraft, type ScoreEdit, scoreDraftOf } from '#/admission/engine/scoreDraft';

/** The scores of a profile while they are edited. Edits stay when the profile changes meanwhile, for example on another device. */
export function useScoreDraft(profile: UserAcademicProfile | null, processYear: number) {
  const [state, setState] = useState(() => ({ profile, draft: scoreDraftOf(profile, processYear) }));
  if (state.profile !== profile) setState({ profile, draft: rebaseScoreDraft(state.draft, profile, processYear) });
  const edit = useCallback(
    (change: ScoreEdit) => setState((before) => ({ ...before, draft: editScore(before.draft, change) })),
    [],
  );
  /** Once everything is saved. */
  const settle = useCallback(
    () => setState((before) => ({ ...before, draft: scoreDraftOf(before.profile, processYear) })),
    [processYear],
  );
  return { draft: state.draft, edit, settle };
}
