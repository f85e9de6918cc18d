import { useCallback, useRef, useState } from 'react';
import type { AdmissionScoreFactorId } from '#/admission/data/scoreFactors';
import type { UserAcademicProfile } from '#/admission/data/studentSchemas';
import type { ScoreOverrides } from '#/admission/engine/scoreScenario';
import { settleScoreInput } from './ScoreTextInput';

const NOTHING: ScoreOverrides = {};

/**
 * What the student tries out on top of her scores. It gives way to a profile whose content has changed, never to the same
 * one read again; over one that could not be read before it stays.
 */
export function useScenario(profile: UserAcademicProfile | null) {
  const [state, setState] = useState({ profile, tried: NOTHING, round: 0 });
  const latest = useRef(state.tried);
  latest.current = state.tried;
  if (state.profile !== profile)
    setState(({ tried, round }) =>
      state.profile ? { profile, tried: NOTHING, round: round + 1 } : { profile, tried, round },
    );

  const change = useCallback((factor: AdmissionScoreFactorId, value: number | null) => {
    latest.current = { ...latest.current, [factor]: value };
    setState((before) => ({ ...before, tried: latest.current }));
  }, []);
  const reset = () => setState(({ round }) => ({ profile, tried: NOTHING, round: round + 1 }));
  /** For an action: ends what is being typed first. */
  const settled = () => {
    settleScoreInput();
    return latest.current;
  };
  /** `round` names the fields: with another one they forget what is being typed. */
  return { tried: state.tried, round: state.round, change, reset, settled };
}
