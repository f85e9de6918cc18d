import { clock } from './clock';
import { round } from './numbers';

export type StartupMarkName =
  | 'nativeEntry'
  | 'reactMounted'
  | 'navigationReady'
  | 'deferredBootstrapStarted'
  | 'deferredBootstrapCompleted';

/** Milliseconds on a clock that never jumps, if the platform has one. */
const now = typeof performance === 'undefined' ? clock.now : () => performance.now();

const marks: Partial<Record<StartupMarkName, number>> = {};

function between(start: StartupMarkName, end: StartupMarkName) {
  const [from, to] = [marks[start], marks[end]];
  return from === undefined || to === undefined ? null : round(to - from);
}

export const startupPerformance = {
  /** Only the first mark of a name counts. */
  mark(name: StartupMarkName): number {
    marks[name] ??= now();
    return marks[name];
  },
  snapshot: () => ({
    ...marks,
    timeToNavigationReadyMs: between('nativeEntry', 'navigationReady'),
    deferredBootstrapMs: between('deferredBootstrapStarted', 'deferredBootstrapCompleted'),
  }),
};
