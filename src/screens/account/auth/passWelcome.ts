import { type AuthEntry, useAppFlowStore } from '#/core/appFlowStore';

/** The welcome leads on to a form. A guest who has come back to it from the app stays a guest. */
export function passWelcome(entry: AuthEntry) {
  const { isGuest, finishOnboarding } = useAppFlowStore.getState();
  if (!isGuest) finishOnboarding(entry);
}
