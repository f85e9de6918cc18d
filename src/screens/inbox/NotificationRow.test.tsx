import { act, render, screen } from '@testing-library/react-native';
import { DAY_MS } from '#/core/days';
import { newNotice } from '#/study/inbox/notificationStore';
import { NotificationRow } from './NotificationRow';

test('an inbox that stays open tells how old its notices are now', async () => {
  jest.useFakeTimers();
  const createdAt = new Date(Date.now() - 5 * 60_000).toISOString();
  const item = newNotice({ id: 'a', category: 'important_notice', title: 'Hola', body: 'Para ti', createdAt });
  await render(<NotificationRow item={item} onPress={() => {}} />);
  expect(screen.getByText('Hace 5 min')).toBeTruthy();
  await act(async () => jest.advanceTimersByTime(DAY_MS));
  expect(screen.getByText('Ayer')).toBeTruthy();
  jest.useRealTimers();
});
