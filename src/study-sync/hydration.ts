import { firebaseAuthService } from '#/account/firebaseAuthService';
import { newerOfEach } from '#/core/joining';
import { further, type ReadUntil } from '#/core/readUntil';
import { earliestOfEach, useMotivationStore } from '#/study/achievements/motivationStore';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { joinedItems, useNotificationStore } from '#/study/inbox/notificationStore';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { joinedRecord } from '#/study/record/joinedRecord';
import { useStudyStore } from '#/study/record/studyStore';
import { offlineSyncEngine, type SyncRequest } from '#/sync/offlineSyncEngine';
import { isIncomingNewer, type UserDocument } from '#/sync/syncRecords';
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

export const firebaseDataHydrationService = {
  /**
   * Brings what other devices did to this one; returns how much there was. Either all of it arrives or nothing: answers
   * without the achievements that they led to would be celebrated again.
   */
  async hydrate(userId: string) {
    await Promise.all(stores.map((store) => store.whenRead()));
    const readUntil: ReadUntil = Object.assign({}, ...stores.map((store) => store.getState().readUntil));
    const owner = { kind: 'user', userId } as const;
    const news: ReadUntil = {};
    const neverQueued: SyncRequest[] = [];
    /** What has come to the cloud since this device last read that list. */
    const newsOf = async <Item extends object>(
      name: string,
      repository: RecordRepository<Item>,
      here: () => readonly Item[],
    ) => {
      const { values, cursor, isComplete } = await repository.listSince(readUntil[name]);
      if (cursor) news[name] = cursor;
      const isCompared = comparedMark(name);
      if (isComplete && !readUntil[isCompared]) {
        news[isCompared] = 'yes';
        neverQueued.push(...lackingIn(values, repository.changesFor(here(), owner)));
      }
      return values.map(repository.recordOf);
    };
    const { study, practice, exam, motivation, inbox } = here;
    const [answers, bookmarks, masteries, practices, exams, results, achievements, notifications, progress] =
      await Promise.all([
        newsOf('answers', answerFirebaseRepository, () => study().answers),
        newsOf('bookmarks', bookmarkFirebaseRepository, () =>
          study().savedQuestionIds.map((questionId) => ({ questionId, saved: true })),
        ),
        newsOf('questionMastery', questionMasteryFirebaseRepository, () =>
          Object.entries(study().questionMastery).map(([questionId, mastery]) => ({ questionId, ...mastery })),
        ),
        newsOf('practiceSessions', practiceSessionFirebaseRepository, () => Object.values(practice().sessions)),
        newsOf('examSessions', examSessionFirebaseRepository, () => Object.values(exam().sessions)),
        newsOf('examResults', examResultFirebaseRepository, () => Object.values(exam().results)),
        newsOf('achievements', achievementFirebaseRepository, () =>
          Object.entries(motivation().unlockedAchievements).map(([achievementId, unlockedAt]) => ({
            achievementId,
            unlockedAt,
          })),
        ),
        newsOf('notifications', notificationFirebaseRepository, () => inbox().items),
        userProgressRepository.repository.getById(userId),
      ]);
    await offlineSyncEngine.enqueue(neverQueued, owner);
    if (firebaseAuthService.currentUserId() !== userId)
      throw new Error('La sesión cambió durante la lectura de Firestore.');

    useStudyStore.takeIn((state) => ({
      ...joinedRecord(state, {
        answers,
        questionMastery: mapOf(masteries, ({ questionId, ...mastery }) => [questionId, mastery]),
        topicMastery: progress?.topicMastery ?? {},
        streak: progress?.currentStreak ?? 0,
        bestStreak: progress?.bestStreak ?? 0,
        streakProtectedDates: progress?.streakProtectedDates ?? [],
      }),
      savedQuestionIds: withBookmarks(state.savedQuestionIds, bookmarks),
      readUntil: further(state.readUntil, news, 'answers', 'bookmarks', 'questionMastery'),
    }));
    usePracticeSessionStore.takeIn((state) => ({
      sessions: newerOfEach(state.sessions, mapOf(practices, byId), ({ updatedAt }) => updatedAt),
      readUntil: further(state.readUntil, news, 'practiceSessions'),
    }));
    useExamSessionStore.takeIn((state) => ({
      sessions: newerOfEach(state.sessions, mapOf(exams, byId), ({ updatedAt }) => updatedAt),
      results: newerOfEach(
        state.results,
        mapOf(results, (result) => [result.examSessionId, result]),
        ({ calculatedAt }) => calculatedAt,
      ),
      readUntil: further(state.readUntil, news, 'examSessions', 'examResults'),
    }));
    useMotivationStore.takeIn((state) => ({
      unlockedAchievements: earliestOfEach(
        state.unlockedAchievements,
        mapOf(achievements, ({ achievementId, unlockedAt }) => [achievementId, unlockedAt]),
      ),
      readUntil: further(state.readUntil, news, 'achievements'),
    }));
    useNotificationStore.takeIn((state) => ({
      items: joinedItems(state.items, notifications),
      readUntil: further(state.readUntil, news, 'notifications'),
    }));
    await offlineSyncEngine.enqueue(userProgressRepository.changeBeyond(owner, progress), owner);
    return {
      answers: answers.length,
      bookmarks: bookmarks.length,
      practiceSessions: practices.length,
      examSessions: exams.length,
      examResults: results.length,
      achievements: achievements.length,
      notifications: notifications.length,
    };
  },
};

const here = {
  study: useStudyStore.getState,
  practice: usePracticeSessionStore.getState,
  exam: useExamSessionStore.getState,
  motivation: useMotivationStore.getState,
  inbox: useNotificationStore.getState,
};

/** Changes are queued as they are made, but not those from before there were accounts: a list's first reading tells. */
const comparedMark = (list: string) => `${list}:compared`;

function lackingIn(documents: readonly UserDocument[], changes: readonly SyncRequest[]) {
  const stored = new Map(documents.map((document) => [document.id, document]));
  return changes.filter(({ documentId, payload }) => isIncomingNewer(payload, stored.get(documentId)));
}

const mapOf = <Item, Entry>(items: readonly Item[], entryOf: (item: Item) => [id: string, entry: Entry]) =>
  Object.fromEntries(items.map(entryOf)) as Record<string, Entry>;
const byId = <Item extends { id: string }>(item: Item): [string, Item] => [item.id, item];

/** The cloud's word counts: what was changed here and not sent yet is part of it. */
function withBookmarks(saved: string[], bookmarks: readonly { questionId: string; saved: boolean }[]) {
  const marks = new Map(bookmarks.map((bookmark) => [bookmark.questionId, bookmark.saved]));
  const added = [...marks].flatMap(([id, isSaved]) => (isSaved && !saved.includes(id) ? [id] : []));
  const isKept = (id: string) => marks.get(id) ?? true;
  return added.length === 0 && saved.every(isKept) ? saved : [...saved.filter(isKept), ...added];
}
