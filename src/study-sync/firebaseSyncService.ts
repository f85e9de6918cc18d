import { z } from 'zod';
import { clock } from '#/core/clock';
import type { NotificationState } from '#/study/inbox/notificationStore';
import type { QuestionReport } from '#/study/questions/questionReport';
import type { AnswerRecord } from '#/study/record/answers';
import type { QuestionMasteryState } from '#/study/record/studyRecord';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import { offlineSyncEngine } from '#/sync/offlineSyncEngine';
import { looseUserDocumentSchema, metadata, ownerId, safeDocumentId } from '#/sync/syncRecords';
import {
  answerFirebaseRepository,
  bookmarkFirebaseRepository,
  questionMasteryFirebaseRepository,
  questionReportFirebaseRepository,
  userProgressRepository,
} from './repositories';

type MasteryByQuestion = Readonly<Record<string, QuestionMasteryState | undefined>>;

const pushDevices = new OfflineFirebaseRepository({
  collection: 'pushDevices',
  location: 'user_subcollection',
  isKeptInStores: true,
  schema: looseUserDocumentSchema.extend({ token: z.string().min(1) }),
});

/** Hands single changes of the student's record to the queue; each call ends once they are on the device. */
export const firebaseSyncService = {
  /** Answers with what they add up to, in one write: a whole exam costs no more than one answer. */
  async syncAnswers(answers: readonly AnswerRecord[], mastery: MasteryByQuestion = {}) {
    if (answers.length === 0) return;
    const owner = await offlineSyncEngine.currentOwner();
    const changes = [
      ...answerFirebaseRepository.changesFor(answers, owner),
      ...questionMasteryFirebaseRepository.changesFor(masteryRecords(mastery), owner),
      ...userProgressRepository.changeFor(owner),
    ];
    await offlineSyncEngine.enqueue(changes, owner);
  },
  syncAnswer: (answer: AnswerRecord) => firebaseSyncService.syncAnswers([answer]),

  reportQuestion: async (report: Omit<QuestionReport, 'userId'>) => {
    await questionReportFirebaseRepository.create(report);
  },

  syncBookmark: (questionId: string, saved: boolean) => bookmarkFirebaseRepository.save({ questionId, saved }),

  syncQuestionMastery: (questionId: string, mastery: QuestionMasteryState) =>
    questionMasteryFirebaseRepository.saveAll(masteryRecords({ [questionId]: mastery })),

  async syncPushToken(token: string, platform: 'ios' | 'android', preferences: NotificationState['preferences']) {
    const userId = ownerId(await offlineSyncEngine.currentOwner());
    const id = safeDocumentId(token);
    const device = { id, userId, token, platform, preferences, enabled: true, ...metadata(clock.nowIso()) };
    await pushDevices.save(device);
  },

  /** Before this phone's student signs out: the next one's messages are not for them. */
  removePushToken: (token: string) => pushDevices.remove(safeDocumentId(token)),
};

const masteryRecords = (mastery: MasteryByQuestion) =>
  Object.entries(mastery).flatMap(([questionId, state]) => (state ? [{ questionId, ...state }] : []));
