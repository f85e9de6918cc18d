import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';
import type { RootStackParamList } from '#/routes/routeParams';

/** Begins a practice, once: while the next screen comes in, the one below still takes a second tap. */
export function useOpenPractice() {
  const navigation = useNavigation<NavigationProp<RootStackParamList>>();
  return useCallback(
    (practice: RootStackParamList['PracticeSessionLauncher']) => {
      if (navigation.isFocused()) navigation.navigate('PracticeSessionLauncher', practice);
    },
    [navigation],
  );
}
