import { useLayoutEffect, useState } from 'react';
import { telemetryService } from '#/core/telemetryService';
import { subscribeToAuthState } from './authFacade';
import type { AuthSession } from './firebaseAuthService';

interface Known {
  session: AuthSession | null;
  isLoading: boolean;
}

/** What was reported last, so that only the first screen ever waits for it. */
let latest: Known = { session: null, isLoading: true };

/** Who is signed in. */
export function useAuthSession(): Known {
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
