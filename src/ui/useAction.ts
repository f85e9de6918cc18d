import { useCallback, useRef, useState } from 'react';
import { isRefusal } from '#/core/refusal';
import { telemetryService } from '#/core/telemetryService';
import type { OutcomeProps } from './Outcome';

type Work = () => Promise<unknown>;
/** Said when nothing tells why it failed; or what explains it, in a text for the screen or by itself. */
type Otherwise = string | ((error: unknown) => unknown);

/** A refusal says itself why. What nothing explains is recorded. */
function failureOf(error: unknown, otherwise: Otherwise) {
  const reason = typeof otherwise === 'function' ? otherwise(error) : isRefusal(error) && error.message;
  if (typeof reason === 'string') return reason;
  telemetryService.recordError(error);
  return typeof otherwise === 'string' ? otherwise : null;
}

/** What the student asks a screen to do: one thing at a time, and she reads what came of it. */
export function useAction(first: OutcomeProps | null = null) {
  const [outcome, show] = useState(first);
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = useRef(false);

  /** A text that the work gives is said once it is done. */
  async function run(work: Work, otherwise: Otherwise) {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    show(null);
    try {
      const text = await work();
      if (typeof text === 'string') show({ tone: 'success', text });
    } catch (error) {
      const text = failureOf(error, otherwise);
      if (text) show({ tone: 'danger', text });
    }
    isRunning.current = false;
    setIsBusy(false);
  }
  return { outcome, show, isBusy, run };
}

/** The same for the rows of a list, each of which is busy for itself. */
export function useRowActions() {
  const [busy, setBusy] = useState<ReadonlySet<string>>(new Set());
  const [failure, show] = useState<string | null>(null);
  const run = useCallback(async (id: string, work: Work, otherwise: string) => {
    show(null);
    setBusy((ids) => new Set(ids).add(id));
    await work().catch((error) => show(failureOf(error, otherwise)));
    setBusy((ids) => new Set([...ids].filter((one) => one !== id)));
  }, []);
  return { busy, failure, show, run };
}
