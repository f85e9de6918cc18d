import { recordFailure } from '#/core/telemetryService';
import { type NotificationItem, useNotificationStore } from '#/study/inbox/notificationStore';
import { academicProfileRepository, projectionHistoryRepository } from '../data/repositories';
import type { UserAcademicProfile } from '../data/studentSchemas';
import { goalNews } from '../engine/progressNotices';
import { buildTargetCareerItems } from '../engine/targetCareers';
import { readTargets } from './readTargets';
import { RECENT_PROJECTIONS } from './recordProjections';

/** The latest; null while the student has none. */
export const currentProfile = async () => (await academicProfileRepository.list())[0] ?? null;

/** Puts notices of goals that are reached or near into the inbox, in the background. */
export function followProgress(profile: UserAcademicProfile | null) {
  recordFailure(refreshAdmissionProgressNotifications(profile));
}

interface RefreshOptions {
  now?: string;
  receive?: (notice: NotificationItem) => void;
}

/** Puts notices of the goals that are now reached or near into the inbox, and returns them. */
export async function refreshAdmissionProgressNotifications(
  profile: UserAcademicProfile | null,
  { now, receive = useNotificationStore.getState().receive }: RefreshOptions = {},
): Promise<NotificationItem[]> {
  if (!profile) return [];
  const [targets, history] = await Promise.all([
    readTargets(),
    projectionHistoryRepository.list({ limit: RECENT_PROJECTIONS }),
  ]);
  const notices = goalNews(buildTargetCareerItems({ ...targets, projections: [], profile }), history, now);
  for (const notice of notices) receive(notice);
  return notices;
}
