import { analyticsService } from './analytics';
import { type TelemetryItem, telemetryService } from './telemetryService';

test.each([
  [{ code: 'AUTH/Invalid-Credential' }, 'auth/invalid-credential'],
  [{ code: 'auth/ana@liceo.cl' }, 'unknown'],
  [{ code: 'auth' }, 'unknown'],
  [{ code: 17 }, 'unknown'],
  ['auth/invalid-credential', 'unknown'],
  [undefined, 'unknown'],
])('a failure %j is logged as %s', (error, error_code) => {
  const sent: TelemetryItem[] = [];
  telemetryService.sendWith((item) => sent.push(item));
  telemetryService.configure(true, false);
  analyticsService.authFailed('signup', 'email', error);
  expect(sent).toEqual([{ kind: 'event', event: 'signup_failed', params: { method: 'email', error_code } }]);
});
