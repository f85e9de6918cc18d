export type TelemetryParams = Record<string, string | number>;
export type TelemetryItem =
  | { kind: 'event'; event: string; params?: TelemetryParams }
  | { kind: 'error'; error: Error; info?: unknown };

/** Events from before consent is known; the oldest give way. */
const MOST_HELD = 200;

let held: TelemetryItem[] = [];
let consent: { event: boolean; error: boolean } | undefined;
/** As long as there is none, what is recorded never leaves the device. */
let send: ((item: TelemetryItem) => void) | undefined;

function record(item: TelemetryItem) {
  if (!consent) held = [...held, item].slice(-MOST_HELD);
  else if (consent[item.kind]) send?.(item);
}

export const telemetryService = {
  log: (event: string, params?: TelemetryParams) => record({ kind: 'event', event, params }),
  recordError: (error: unknown, info?: unknown) =>
    record({ kind: 'error', error: error instanceof Error ? error : new Error(String(error)), info }),
  configure(analyticsEnabled: boolean, crashReportingEnabled: boolean) {
    consent = { event: analyticsEnabled, error: crashReportingEnabled };
    const waiting = held;
    held = [];
    waiting.forEach(record);
  },
  /** Whether anything can leave the app at all. */
  isConnected: () => send !== undefined,
  /** Replaces how allowed events and errors leave the app. */
  sendWith(sender: (item: TelemetryItem) => void) {
    send = sender;
  },
};

/** For work whose failure nobody has to hear of. Settles once it has ended, well or not. */
export const recordFailure = (work: Promise<unknown>): Promise<void> =>
  work.then(
    () => undefined,
    (error) => telemetryService.recordError(error),
  );
