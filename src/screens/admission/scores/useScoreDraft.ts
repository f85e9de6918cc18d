import { useCallback, useState } from 'react';
import type { UserAcademicProfile } from '#/admission/data/studentSchemas';
import { editScore, rebaseScoreDraft, type ScoreEdit, scoreDraftOf } from '#/admission/engine/scoreDraft';

/**
 * The scores of a profile to be edited. Edits give way to a profile whose content has changed, never to the same one
 * read again; over the first one that comes they stay.
 */
export function useScoreDraft(profile: UserAcademicProfile | null, processYear: number) {
  const [state, setState] = useState(() => ({ profile, draft: scoreDraftOf(profile, processYear) }));
  if (state.profile !== profile)
    setState({
      profile,
      draft: state.profile ? scoreDraftOf(profile, processYear) : rebaseScoreDraft(state.draft, profile, processYear),
    });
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
