import { telemetryService } from '#/core/telemetryService';
import { academicProfileRepository } from '../../data/repositories';
import type { UserAcademicProfile } from '../../data/studentSchemas';
import { refreshAdmissionProgressNotifications } from '../progressNotices';

/** The latest; null while the student has none. */
export const currentProfile = async () => (await academicProfileRepository.list())[0] ?? null;

/** Tells the inbox of goals that are reached or near, while nobody waits for it. */
export function followProgress(profile: UserAcademicProfile | null) {
  refreshAdmissionProgressNotifications(profile).catch((error) => telemetryService.recordError(error));
}
