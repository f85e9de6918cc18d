export type TelemetryParams = Record<string, string | number>;
export type TelemetryItem =
  | { kind: 'event'; event: string; params?: TelemetryParams }
  | { kind: 'error'; error: Error; info?: unknown };

/** How many events are kept until the student's consent is known; the oldest are dropped first. */
const MAX_HELD = 200;

let held: TelemetryItem[] = [];
let consent: { event: boolean; error: boolean } | undefined;
/** Undefined unless the build connects a service: until then nothing leaves the device. */
let send: ((item: TelemetryItem) => void) | undefined;

function record(item: TelemetryItem) {
  if (!consent) held = [...held, item].slice(-MAX_HELD);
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
  /** Whether events and errors can leave the app at all. */
  isConnected: () => send !== undefined,
  /** Sets the function that sends allowed events and errors. */
  sendWith(sender: (item: TelemetryItem) => void) {
    send = sender;
  },
};

/** For work in the background: a failure is recorded, not shown. Settles when the work has ended; never rejects. */
export const recordFailure = (work: Promise<unknown>): Promise<void> =>
  work.then(
    () => undefined,
    (error) => telemetryService.recordError(error),
  );
