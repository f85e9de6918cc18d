import { firebaseAuthService } from '#/account/firebaseAuthService';
import { clock } from '#/core/clock';
import { clamp } from '#/core/numbers';
import { type Student, studentAtDevice } from '#/core/student';
import { recordFailure, telemetryService } from '#/core/telemetryService';
import { useStudyStore } from '#/study/record/studyStore';
import { metadata } from '#/sync/syncRecords';
import { type ProfileValues, type StudentProfile, userRepository } from './profile';
import { NAMELESS, useProfileStore } from './profileStore';

const isAtDevice = (student: Student) => studentAtDevice()?.userId === student.userId;

/** What the device knows, at once. */
export function localProfile(): StudentProfile {
  const student = studentAtDevice();
  const { displayName, paesYear, subjectIds } = useProfileStore.getState();
  return {
    userId: student?.userId ?? null,
    email: student?.email ?? null,
    displayName: displayName === NAMELESS ? student?.displayName || displayName : displayName,
    paesYear,
    subjectIds,
    targetScore: useStudyStore.getState().targetPaesScore,
  };
}

async function upload(values: ProfileValues, student: Student) {
  const { userId, email, providers = [] } = student;
  const account = { id: userId, userId, email, authProviders: providers, profileCompleted: true };
  await userRepository.save({ ...values, ...account, ...metadata(clock.nowIso()) });
  await firebaseAuthService.setDisplayName(values.displayName);
  if (isAtDevice(student)) useProfileStore.getState().setSynced(values);
}

export class FirebaseProfileRepository {
  /** An edit that still waits first, then what the cloud says, then what the device knows. It never fails. */
  async getProfile(): Promise<StudentProfile> {
    const student = studentAtDevice();
    if (!student) return localProfile();
    try {
      const { pendingSync } = useProfileStore.getState();
      if (pendingSync) await upload(pendingSync, student);
      else await takeFromCloud(student);
    } catch (error) {
      telemetryService.recordError(error);
    }
    return localProfile();
  }

  /** Keeps the edit on the device and doesn't wait for the cloud, which gets it as soon as it can be reached. */
  async updateProfile(values: ProfileValues): Promise<StudentProfile> {
    const edit: ProfileValues = {
      displayName: values.displayName.trim(),
      paesYear: Math.round(values.paesYear),
      targetScore: clamp(Math.round(values.targetScore), 100, 1000),
      subjectIds: [...new Set(values.subjectIds)],
    };
    useProfileStore.getState().edit(edit);
    useStudyStore.getState().setTargetPaesScore(edit.targetScore);
    const student = studentAtDevice();
    if (student) recordFailure(upload(edit, student));
    return localProfile();
  }

  /**
   * The goal alone. It goes with the profile of an account, or the cloud would bring the old one back, and with what a
   * guest has said of themselves for an account to come.
   */
  async updateTargetScore(targetScore: number) {
    const isPartOfProfile = studentAtDevice() !== null || useProfileStore.getState().pendingSync !== null;
    if (isPartOfProfile) await this.updateProfile({ ...localProfile(), targetScore });
    else useStudyStore.getState().setTargetPaesScore(targetScore);
  }
}
export const profileRepository = new FirebaseProfileRepository();

async function takeFromCloud(student: Student) {
  const document = await userRepository.getById(student.userId);
  const isStillWanted = isAtDevice(student) && !useProfileStore.getState().pendingSync;
  if (!document || !isStillWanted) return;
  const { displayName, paesYear, subjectIds, targetScore } = document;
  useProfileStore.takeIn((state) => ({
    displayName: displayName.trim() || student.displayName || state.displayName,
    paesYear: paesYear ?? state.paesYear,
    subjectIds: subjectIds.length > 0 ? subjectIds : state.subjectIds,
  }));
  if (targetScore !== null)
    useStudyStore.takeIn((state) =>
      state.targetPaesScore === targetScore && state.targetPaesScoreConfigured
        ? state
        : { targetPaesScore: targetScore, targetPaesScoreConfigured: true },
    );
}
