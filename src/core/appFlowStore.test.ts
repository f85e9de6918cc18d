import { stored } from '#/testing/memoryStorage';
import { storageKeys } from './storageKeys';

test('a restart finds the way in again and keeps a link that came before it', async () => {
  const saved = { onboardingCompleted: true, authEntry: 'Register', isGuest: false };
  stored.set(storageKeys.appFlow, JSON.stringify({ state: saved, version: 0 }));
  const { useAppFlowStore, isAdmitted } = require('./appFlowStore') as typeof import('./appFlowStore');

  useAppFlowStore.getState().setPendingPath('/exam/setup');
  expect(useAppFlowStore.getState().hasHydrated).toBe(false);
  await useAppFlowStore.whenLoaded();
  await Promise.resolve();
  expect(useAppFlowStore.getState()).toMatchObject({ ...saved, hasHydrated: true, pendingPath: '/exam/setup' });
  expect(isAdmitted(false, useAppFlowStore.getState())).toBe(false);

  useAppFlowStore.getState().continueAsGuest();
  expect(useAppFlowStore.getState()).toMatchObject({ authEntry: 'Register', isGuest: true });
  expect(isAdmitted(false, useAppFlowStore.getState())).toBe(true);
});
