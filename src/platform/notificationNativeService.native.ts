import {
  getPermissionsAsync,
  IosAuthorizationStatus,
  type NotificationPermissionsStatus,
  requestPermissionsAsync,
} from 'expo-notifications';
import type { notificationNativeService as browsers } from './notificationNativeService';

const answerOf = ({ granted, ios }: NotificationPermissionsStatus) =>
  granted || ios?.status === IosAuthorizationStatus.PROVISIONAL ? 'authorized' : 'denied';

export const notificationNativeService: typeof browsers = {
  isPresent: true,
  requestPermission: async () => answerOf(await requestPermissionsAsync()),
  readPermission: async () => answerOf(await getPermissionsAsync()),
};
