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

function millisecondsBetween(start: StartupMarkName, end: StartupMarkName) {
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
    timeToNavigationReadyMs: millisecondsBetween('nativeEntry', 'navigationReady'),
    deferredBootstrapMs: millisecondsBetween('deferredBootstrapStarted', 'deferredBootstrapCompleted'),
  }),
};
