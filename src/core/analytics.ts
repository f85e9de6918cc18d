import { type TelemetryParams, telemetryService } from './telemetryService';

export const analyticsEvents = {
  screenView: 'screen_view',
  loginStarted: 'login_started',
  loginSuccess: 'login_success',
  loginFailed: 'login_failed',
  signupStarted: 'signup_started',
  signupSuccess: 'signup_success',
  signupFailed: 'signup_failed',
  logout: 'logout',
  onboardingStarted: 'onboarding_started',
  onboardingStepViewed: 'onboarding_step_viewed',
  onboardingCompleted: 'onboarding_completed',
  onboardingSkipped: 'onboarding_skipped',
  practiceStarted: 'practice_started',
  practiceCompleted: 'practice_completed',
} as const;

export type AnalyticsEvent = (typeof analyticsEvents)[keyof typeof analyticsEvents];
export type AuthFlow = 'login' | 'signup';
export type AuthMethod = 'email' | 'google' | 'apple';

const log = (event: AnalyticsEvent, params?: TelemetryParams) => telemetryService.log(event, params);

export const analyticsService = {
  log,
  screen: (screen_name: string, screen_class: string) => log(analyticsEvents.screenView, { screen_name, screen_class }),
  authStarted: (flow: AuthFlow, method: AuthMethod) => log(analyticsEvents[`${flow}Started`], { method }),
  authSuccess: (flow: AuthFlow, method: AuthMethod) => log(analyticsEvents[`${flow}Success`], { method }),
  authFailed: (flow: AuthFlow, method: AuthMethod, error: unknown) =>
    log(analyticsEvents[`${flow}Failed`], { method, error_code: harmlessCode(error) }),
};

/** An error may contain what the student typed: only a text that looks like a code leaves the app. */
function harmlessCode(error: unknown) {
  const code = (error as { code?: unknown } | null | undefined)?.code;
  const text = typeof code === 'string' ? code.toLowerCase() : '';
  return /^[a-z][a-z0-9_-]{0,20}\/[a-z0-9_-]{1,50}$/.test(text) ? text : 'unknown';
}
