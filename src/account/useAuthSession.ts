import { useLayoutEffect, useState } from 'react';
import { telemetryService } from '#/core/telemetryService';
import { subscribeToAuthState } from './authFacade';
import type { AuthSession } from './firebaseAuthService';

interface Known {
  session: AuthSession | null;
  isLoading: boolean;
}

/** Who is signed in. Where that is known at once, nobody sees the loading state. */
export function useAuthSession(): Known {
  const [known, setKnown] = useState<Known>({ session: null, isLoading: true });
  useLayoutEffect(() => {
    const report = (session: AuthSession | null) => setKnown({ session, isLoading: false });
    try {
      return subscribeToAuthState(report);
    } catch (error) {
      telemetryService.recordError(error);
      report(null);
    }
  }, []);
  return known;
}
