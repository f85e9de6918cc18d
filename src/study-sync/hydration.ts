import { firebaseAuthService } from '#/account/firebaseAuthService';
import { newerOfEach } from '#/core/joining';
import { advance, type ReadUntil } from '#/core/readUntil';
import { whenSaved } from '#/core/saving';
import { afterPaint } from '#/platform/afterPaint';
import { earliestOfEach, useMotivationStore } from '#/study/achievements/motivationStore';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { joinedItems, useNotificationStore } from '#/study/inbox/notificationStore';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { joinedRecord } from '#/study/record/joinedRecord';
import { useStudyStore } from '#/study/record/studyStore';
import { offlineSyncEngine, type SyncRequest } from '#/sync/offlineSyncEngine';
import { isIncomingNewer, type SyncOwner, type UserDocument } from '#/sync/syncRecords';
import type { RecordRepository } from './RecordRepository';
import {
  achievementFirebaseRepository,
  answerFirebaseRepository,
  bookmarkFirebaseRepository,
  examResultFirebaseRepository,
  examSessionFirebaseRepository,
  notificationFirebaseRepository,
  practiceSessionFirebaseRepository,
  questionMasteryFirebaseRepository,
  userProgressRepository,
} from './repositories';

const stores = [useStudyStore, usePracticeSessionStore, useExamSessionStore, useMotivationStore, useNotificationStore];
const study = useStudyStore.getState;

export const firebaseDataHydrationService = {
  /**
   * Brings what other devices did to this one; returns how much there was. Either all of it arrives or nothing: answers
   * without the achievements that they led to would be celebrated again.
   */
  async hydrate(userId: string) {
    const owner = { kind: 'user', userId } as const;
    const checkStudent = () => {
      if (firebaseAuthService.currentUserId() !== userId)
        throw new Error('La sesión cambió durante la lectura de Firestore.');
    };
    await Promise.all(stores.map((store) => store.whenRead()));
    await whenSaved(); // And queued: what waits there is laid over what is read.
    const news = await readNews(userId);
    checkStudent();
    await offlineSyncEngine.enqueue(news.lackingInCloud(owner), owner);
    checkStudent();
    takeIn(news);
    await offlineSyncEngine.enqueue(userProgressRepository.changeBeyond(owner, news.progress), owner);
    const { answers, bookmarks, practiceSessions, examSessions, examResults, achievements, notifications } = news;
    return {
      answers: answers.length,
      bookmarks: bookmarks.length,
      practiceSessions: practiceSessions.length,
      examSessions: examSessions.length,
      examResults: examResults.length,
      achievements: achievements.length,
      notifications: notifications.length,
    };
  },
};

/** What has come to the cloud since this device last read its lists. */
async function readNews(userId: string) {
  const before: ReadUntil = Object.assign({}, ...stores.map((store) => store.getState().readUntil));
  const readUntil: ReadUntil = {};
  const savedBefore = study().savedQuestionIds;
  const comparisons: ((owner: SyncOwner) => SyncRequest[])[] = [];

  async function newsOf<Item extends object>(
    list: string,
    repository: RecordRepository<Item>,
    recordsHere: () => readonly Item[],
  ) {
    const { values, cursor, isComplete } = await repository.listSince(before[list]);
    if (cursor) readUntil[list] = cursor;
    if (isComplete && !before[comparedMark(list)]) {
      readUntil[comparedMark(list)] = 'yes';
      comparisons.push((owner) => lackingIn(values, repository.changesFor(recordsHere(), owner)));
    }
    await afterPaint(); // The first time it is a year of answers.
    const records = values.map(repository.recordOf);
    await afterPaint();
    return records;
  }

  const [
    answers,
    bookmarks,
    masteries,
    practiceSessions,
    examSessions,
    examResults,
    achievements,
    notifications,
    progress,
  ] = await Promise.all([
    newsOf('answers', answerFirebaseRepository, () => study().answers),
    newsOf('bookmarks', bookmarkFirebaseRepository, () =>
      study().savedQuestionIds.map((questionId) => ({ questionId, saved: true })),
    ),
    newsOf('questionMastery', questionMasteryFirebaseRepository, () =>
      Object.entries(study().questionMastery).map(([questionId, mastery]) => ({ questionId, ...mastery })),
    ),
    newsOf('practiceSessions', practiceSessionFirebaseRepository, () =>
      Object.values(usePracticeSessionStore.getState().sessions),
    ),
    newsOf('examSessions', examSessionFirebaseRepository, () => Object.values(useExamSessionStore.getState().sessions)),
    newsOf('examResults', examResultFirebaseRepository, () => Object.values(useExamSessionStore.getState().results)),
    newsOf('achievements', achievementFirebaseRepository, () =>
      Object.entries(useMotivationStore.getState().unlockedAchievements).map(([achievementId, unlockedAt]) => ({
        achievementId,
        unlockedAt,
      })),
    ),
    newsOf('notifications', notificationFirebaseRepository, () => useNotificationStore.getState().items),
    userProgressRepository.repository.getById(userId),
  ]);
  return {
    answers,
    bookmarks,
    masteries,
    practiceSessions,
    examSessions,
    examResults,
    achievements,
    notifications,
    progress,
    readUntil,
    savedBefore,
    lackingInCloud: (owner: SyncOwner) => comparisons.flatMap((compare) => compare(owner)),
  };
}

/** In one go, and without telling it as news. */
function takeIn({ readUntil, progress, ...news }: Awaited<ReturnType<typeof readNews>>) {
  useStudyStore.takeIn((state) => ({
    ...joinedRecord(state, {
      answers: news.answers,
      questionMastery: mapOf(news.masteries, ({ questionId, ...mastery }) => [questionId, mastery]),
      topicMastery: progress?.topicMastery ?? {},
      bestStreak: progress?.bestStreak ?? 0,
      streakProtectedDates: progress?.streakProtectedDates ?? [],
    }),
    savedQuestionIds: withBookmarks(state.savedQuestionIds, news.savedBefore, news.bookmarks),
    readUntil: advance(state.readUntil, readUntil, 'answers', 'bookmarks', 'questionMastery'),
  }));
  usePracticeSessionStore.takeIn((state) => ({
    sessions: newerOfEach(state.sessions, mapOf(news.practiceSessions, byId), ({ updatedAt }) => updatedAt),
    readUntil: advance(state.readUntil, readUntil, 'practiceSessions'),
  }));
  useExamSessionStore.takeIn((state) => ({
    sessions: newerOfEach(state.sessions, mapOf(news.examSessions, byId), ({ updatedAt }) => updatedAt),
    results: newerOfEach(
      state.results,
      mapOf(news.examResults, (result) => [result.examSessionId, result]),
      ({ calculatedAt }) => calculatedAt,
    ),
    readUntil: advance(state.readUntil, readUntil, 'examSessions', 'examResults'),
  }));
  useMotivationStore.takeIn((state) => ({
    unlockedAchievements: earliestOfEach(
      state.unlockedAchievements,
      mapOf(news.achievements, ({ achievementId, unlockedAt }) => [achievementId, unlockedAt]),
    ),
    readUntil: advance(state.readUntil, readUntil, 'achievements'),
  }));
  useNotificationStore.takeIn((state) => ({
    items: joinedItems(state.items, news.notifications),
    readUntil: advance(state.readUntil, readUntil, 'notifications'),
  }));
}

/** Changes are queued as they are made, but not those from before there were accounts: a list's first reading tells. */
const comparedMark = (list: string) => `${list}:compared`;

function lackingIn(documents: readonly UserDocument[], changes: readonly SyncRequest[]) {
  const stored = new Map(documents.map((document) => [document.id, document]));
  return changes.filter(({ collection, documentId, payload }) => {
    const known = stored.get(documentId);
    // A bookmark has no time of its own: one that was removed elsewhere would come back.
    return known === undefined || (collection !== 'bookmarks' && isIncomingNewer(payload, known));
  });
}

const mapOf = <Item, Entry>(items: readonly Item[], entryOf: (item: Item) => [id: string, entry: Entry]) =>
  Object.fromEntries(items.map(entryOf)) as Record<string, Entry>;
const byId = <Item extends { id: string }>(item: Item): [string, Item] => [item.id, item];

/** The cloud's word counts, and what was changed here is part of it; but not what was changed while it was read. */
function withBookmarks(
  saved: string[],
  savedBefore: readonly string[],
  bookmarks: readonly { questionId: string; saved: boolean }[],
) {
  const news = bookmarks.filter(
    ({ questionId: id, saved: isSaved }) =>
      saved.includes(id) !== isSaved && saved.includes(id) === savedBefore.includes(id),
  );
  const changed = new Set(news.map(({ questionId }) => questionId));
  const added = news.filter((bookmark) => bookmark.saved).map(({ questionId }) => questionId);
  return news.length > 0 ? [...saved.filter((id) => !changed.has(id)), ...added] : saved;
}
