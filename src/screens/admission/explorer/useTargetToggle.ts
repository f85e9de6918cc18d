import { useCallback, useRef } from 'react';
import { careerKey, careerKeyOf } from '#/admission/engine/career';
import type { CareerExplorerItem } from '#/admission/engine/explorer/careerExplorer';
import { newTargetCareer } from '#/admission/engine/targetCareers';
import type { useTargetCareers } from '#/admission/planner/useTargetCareers';
import { clock } from '#/core/clock';
import { useRowActions } from '#/ui/useAction';

type Targets = Pick<ReturnType<typeof useTargetCareers>, 'targetCareers' | 'save' | 'remove'>;

/** Makes a career a target, or takes it out again. */
export function useTargetToggle(targets: Targets) {
  const { run, busy, failure } = useRowActions();
  const latest = useRef(targets);
  latest.current = targets;

  const toggle = useCallback(
    (item: CareerExplorerItem) => {
      const key = careerKey(item.source, item.id);
      const { targetCareers, save, remove } = latest.current;
      const target = targetCareers.find((one) => careerKeyOf(one) === key);
      return run(
        key,
        () => (target ? remove(target.id) : save(newTargetCareer(item, targetCareers, clock.nowIso()))),
        'No pudimos actualizar tus carreras objetivo.',
      );
    },
    [run],
  );
  return { toggle, busy, failure };
}
