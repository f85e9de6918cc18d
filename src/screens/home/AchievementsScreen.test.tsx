import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { render, screen } from '@testing-library/react-native';
import { addDays, utcDayOf } from '#/core/days';
import { useStudyStore } from '#/study/record/studyStore';
import { AchievementsScreen } from './AchievementsScreen';

const Stack = createNativeStackNavigator();
const client = new QueryClient({
  defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY, gcTime: Number.POSITIVE_INFINITY } },
});
client.setQueryData(['questions', 'all', 'all'], []);

test.each([
  [29, 'La protección de tu racha ya cubrió un día sin estudiar.'],
  [30, 'Tu racha tiene una protección que cubre un día sin estudiar.'],
])('%i days after a protected day, the screen says: %s', async (daysAgo, sentence) => {
  const today = utcDayOf(new Date().toISOString());
  useStudyStore.setState({ streakProtectedDates: [addDays(today, -daysAgo)] });
  await render(
    <QueryClientProvider client={client}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Achievements" component={AchievementsScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </QueryClientProvider>,
  );
  expect(await screen.findByText(sentence)).toBeTruthy();
});
