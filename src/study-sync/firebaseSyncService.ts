import { z } from 'zod';
import { firebase } from '#/account/firebaseConfig';
import { clock } from '#/core/clock';
import type { NotificationState } from '#/study/inbox/notificationStore';
import type { QuestionReport } from '#/study/questions/questionReport';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import { offlineSyncEngine } from '#/sync/offlineSyncEngine';
import { looseUserDocumentSchema, metadata, ownerId, safeDocumentId } from '#/sync/syncRecords';
import { questionReportFirebaseRepository } from './repositories';

const pushDevices = new OfflineFirebaseRepository({
  collection: 'pushDevices',
  location: 'user_subcollection',
  isKeptInStores: true,
  schema: looseUserDocumentSchema.extend({ token: z.string().min(1) }),
});

/** Sends question reports and push tokens, which aren't part of the student's record. */
export const firebaseSyncService = {
  /** Settles once the report is queued on this device. */
  reportQuestion: async (report: Omit<QuestionReport, 'userId'>) => {
    await questionReportFirebaseRepository.create(report);
  },

  async syncPushToken(token: string, platform: 'ios' | 'android', preferences: NotificationState['preferences']) {
    const userId = ownerId(await offlineSyncEngine.currentOwner());
    const id = safeDocumentId(token);
    const device = { id, userId, token, platform, preferences, enabled: true, ...metadata(clock.nowIso()) };
    await pushDevices.save(device);
  },

  /** Call it when a student signs out: an iPhone keeps its token, and the next student would get her messages. */
  async forgetPushToken(token: string, userId: string) {
    const { lite, database } = await firebase();
    await lite.deleteDoc(lite.doc(database, 'users', userId, 'pushDevices', safeDocumentId(token)));
  },
};
