import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { fireEvent, render, screen } from '@testing-library/react-native';
import * as alerts from '#/platform/showAlert';
import { StudyPlanScreen } from './StudyPlanScreen';

const Stack = createNativeStackNavigator();
const client = new QueryClient({
  defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY, gcTime: Number.POSITIVE_INFINITY } },
});
client.setQueryData(['questions', 'all', 'all'], []);

test('a plan whose activities were all moved to tomorrow is not called complete', async () => {
  const alert = jest.spyOn(alerts, 'showAlert').mockReturnValue(() => undefined);
  await render(
    <QueryClientProvider client={client}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="StudyPlan" component={StudyPlanScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </QueryClientProvider>,
  );
  for (let times = 0; times < 2; times += 1)
    await fireEvent.press(await screen.findByRole('button', { name: 'Reprogramar pendientes' }));
  expect(alert.mock.calls.map(([title]) => title)).toEqual([
    'Actividades reprogramadas',
    'Ya reprogramaste tus actividades',
  ]);
});
