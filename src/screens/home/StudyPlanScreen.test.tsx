import { fireEvent, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import * as alerts from '#/platform/showAlert';
import { useMotivationStore } from '#/study/achievements/motivationStore';
import { showScreen } from '#/testing/showScreen';
import { StudyPlanScreen } from './StudyPlanScreen';

test('a plan whose activities were all moved to tomorrow is not called complete', async () => {
  const alert = jest.spyOn(alerts, 'showAlert').mockReturnValue(() => undefined);
  await showScreen(StudyPlanScreen);
  for (let times = 0; times < 2; times += 1)
    await fireEvent.press(await screen.findByRole('button', { name: 'Reprogramar pendientes' }));
  expect(alert.mock.calls.map(([title]) => title)).toEqual([
    'Actividades reprogramadas',
    'Ya reprogramaste tus actividades',
  ]);
});

test('a plan opened at its admission part stays there while it loads, and where the student scrolls later', async () => {
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');
  useMotivationStore.setState({
    admissionPlan: {
      id: 'plan',
      appliedAt: '2026-03-02T12:00:00.000Z',
      strategyGeneratedAt: '2026-03-02T12:00:00.000Z',
      strategyVersion: '1',
      mode: 'conservative',
      weeklyMinutes: 180,
      targetCareerIds: [],
      targetCareerNames: [],
      reasons: [],
      activities: [],
    },
  });
  await showScreen(StudyPlanScreen, { section: 'admission' });
  const section = await screen.findByTestId('admission-study-plan');
  const moveTo = (y: number) => fireEvent(section, 'layout', { nativeEvent: { layout: { y } } });
  await moveTo(1_000);
  await moveTo(1_100);
  expect(scrollTo).toHaveBeenCalledTimes(2);
  await fireEvent(screen.getByRole('button', { name: 'Reprogramar pendientes' }), 'touchStart');
  await moveTo(900);
  expect(scrollTo).toHaveBeenCalledTimes(2);
});
