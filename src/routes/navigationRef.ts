import { createNavigationContainerRef } from '@react-navigation/native';
import type { RootStackParamList } from './routeParams';

/** For code outside of screens. Ask `isReady()` first. */
export const navigationRef = createNavigationContainerRef<RootStackParamList>();
