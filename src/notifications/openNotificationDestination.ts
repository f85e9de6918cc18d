import { CommonActions, type NavigationContainerRef, StackActions } from '@react-navigation/native';
import type { RootStackParamList } from '#/routes/routeParams';
import { ACHIEVEMENT_DEFINITIONS } from '#/study/achievements/achievements';
import type { NotificationItem } from '#/study/inbox/notificationStore';

type Navigation = Pick<NavigationContainerRef<RootStackParamList>, 'dispatch'>;

export function openNotificationDestination(navigation: Navigation, item: NotificationItem) {
  const open = (name: keyof RootStackParamList, params?: object) =>
    navigation.dispatch(CommonActions.navigate(name, params));
  const openTab = (screen: string) => navigation.dispatch(StackActions.popTo('Main', { screen }));
  const destinations: Record<NotificationItem['destination'], () => void> = {
    home: () => openTab('Inicio'),
    practice: () => openTab('Practicar'),
    exam: () => open('ExamSetup'),
    'study-plan': () => open('StudyPlan'),
    achievements: () => open('Achievements', achievementOf(item)),
    reports: () => open('Reports'),
    admission: () => open('CareerExplorer'),
  };
  destinations[item.destination]();
}

function achievementOf({ category, metadata, id }: NotificationItem) {
  if (category !== 'achievement_unlocked') return undefined;
  const achievementId = [metadata?.achievementId, id.replace(/^achievement-/, '')].find((name) =>
    ACHIEVEMENT_DEFINITIONS.some((definition) => definition.id === name),
  );
  return achievementId ? { achievementId } : undefined;
}
