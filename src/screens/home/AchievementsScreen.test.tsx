import { screen } from '@testing-library/react-native';
import { addDays, utcDayOf } from '#/core/days';
import { useStudyStore } from '#/study/record/studyStore';
import { showScreen } from '#/testing/showScreen';
import { AchievementsScreen } from './AchievementsScreen';

test.each([
  [29, 'La protección de tu racha ya cubrió un día sin estudiar.'],
  [30, 'Tu racha tiene una protección que cubre un día sin estudiar.'],
])('%i days after a protected day, the screen says: %s', async (daysAgo, sentence) => {
  const today = utcDayOf(new Date().toISOString());
  useStudyStore.setState({ streakProtectedDates: [addDays(today, -daysAgo)] });
  await showScreen(AchievementsScreen);
  expect(await screen.findByText(sentence)).toBeTruthy();
});
