import { useLayoutEffect, useState } from 'react';
import { telemetryService } from '#/core/telemetryService';
import { subscribeToAuthState } from './authFacade';
import type { AuthSession } from './firebaseAuthService';

interface SessionState {
  session: AuthSession | null;
  isLoading: boolean;
}

/** The last reported session: only the first screen has to wait for one. */
let latest: SessionState = { session: null, isLoading: true };

/** The signed-in student; `session` is null for a guest. */
export function useAuthSession(): SessionState {
  const [known, setKnown] = useState(latest);
  useLayoutEffect(() => {
    const report = (session: AuthSession | null) => {
      if (latest.isLoading || latest.session !== session) latest = { session, isLoading: false };
      setKnown(latest);
    };
    try {
      return subscribeToAuthState(report);
    } catch (error) {
      telemetryService.recordError(error);
      report(null);
    }
  }, []);
  return known;
}
