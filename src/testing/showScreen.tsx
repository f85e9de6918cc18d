import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { render } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import type { Question } from '#/study/questions/questionSchema';

/** A client whose question bank has been read already. */
export function clientWithQuestions(questions: readonly Question[] = []) {
  const client = new QueryClient({
    defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY, gcTime: Number.POSITIVE_INFINITY } },
  });
  client.setQueryData(['questions', 'all', 'all'], questions);
  return client;
}

const Stack = createNativeStackNavigator();

/** Opens a screen with these parameters and an empty question bank. */
export const showScreen = (Screen: ComponentType, params = {}) =>
  render(
    <QueryClientProvider client={clientWithQuestions()}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Screen" component={Screen} initialParams={params} />
        </Stack.Navigator>
      </NavigationContainer>
    </QueryClientProvider>,
  );
