import { z } from 'zod';
import { persistedStore } from './saving/persistedStore';
import { storageKeys } from './storageKeys';

const savedSchema = z.object({
  /** The welcome has been passed. */
  onboardingCompleted: z.boolean(),
  /** What a signed-out student sees first after that. */
  authEntry: z.enum(['Login', 'Register']),
  isGuest: z.boolean(),
});

type Saved = z.infer<typeof savedSchema>;
export type AuthEntry = Saved['authEntry'];

export interface AppFlowState extends Saved {
  hasHydrated: boolean;
  /** Where a link leads that came before the student was let in. */
  pendingPath: string | null;
  finishOnboarding: (entry: AuthEntry | 'Guest') => void;
  continueAsGuest: () => void;
  exitGuestMode: () => void;
  restartOnboarding: () => void;
  setHasHydrated: (value: boolean) => void;
  setPendingPath: (path: string | null) => void;
}

export const useAppFlowStore = persistedStore<AppFlowState, 'hasHydrated' | 'pendingPath'>(
  { key: storageKeys.appFlow, schema: savedSchema, transient: ['hasHydrated', 'pendingPath'] },
  (set) => ({
    onboardingCompleted: false,
    authEntry: 'Login',
    isGuest: false,
    hasHydrated: false,
    pendingPath: null,
    finishOnboarding: (entry) =>
      set({
        onboardingCompleted: true,
        authEntry: entry === 'Register' ? 'Register' : 'Login',
        isGuest: entry === 'Guest',
      }),
    continueAsGuest: () => set({ onboardingCompleted: true, isGuest: true }),
    exitGuestMode: () => set({ authEntry: 'Login', isGuest: false }),
    restartOnboarding: () => set({ onboardingCompleted: false, authEntry: 'Login', isGuest: false }),
    setHasHydrated: (hasHydrated) => set({ hasHydrated }),
    setPendingPath: (pendingPath) => set({ pendingPath }),
  }),
);

// Also after a failed load: the student gets in, and what is saved is read later.
void useAppFlowStore.whenLoaded().then(() => useAppFlowStore.getState().setHasHydrated(true));

/** The app is for signed-in students, and for guests who have passed the welcome. */
export const isAdmitted = (isSignedIn: boolean, { onboardingCompleted, isGuest }: Saved) =>
  isSignedIn || (onboardingCompleted && isGuest);
