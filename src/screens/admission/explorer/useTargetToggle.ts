import { useCallback, useRef, useState } from 'react';
import { careerKey, careerKeyOf } from '#/admission/engine/career';
import type { CareerExplorerItem } from '#/admission/engine/explorer/careerExplorer';
import { newTargetCareer } from '#/admission/engine/targetCareers';
import type { useTargetCareers } from '#/admission/planner/useTargetCareers';
import { clock } from '#/core/clock';
import { failureOf } from '../Outcome';

type Targets = Pick<ReturnType<typeof useTargetCareers>, 'targetCareers' | 'save' | 'remove'>;

/** Makes a career a target, or takes it out again. */
export function useTargetToggle(targets: Targets) {
  const [busy, setBusy] = useState<ReadonlySet<string>>(new Set());
  const [failure, setFailure] = useState<string | null>(null);
  const latest = useRef(targets);
  latest.current = targets;

  const toggle = useCallback(async (item: CareerExplorerItem) => {
    const key = careerKey(item.source, item.id);
    setFailure(null);
    setBusy((keys) => new Set(keys).add(key));
    const { targetCareers, save, remove } = latest.current;
    const target = targetCareers.find((one) => careerKeyOf(one) === key);
    try {
      await (target ? remove(target.id) : save(newTargetCareer(item, targetCareers, clock.nowIso())));
    } catch (error) {
      setFailure(failureOf(error, 'No pudimos actualizar tus carreras objetivo.').text);
    }
    setBusy((keys) => new Set([...keys].filter((one) => one !== key)));
  }, []);
  return { toggle, busy, failure };
}
