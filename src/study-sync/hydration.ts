import { firebaseAuthService } from '#/account/firebaseAuthService';
import { newerOfEach } from '#/core/joining';
import { further, type ReadUntil } from '#/core/readUntil';
import { earliestOfEach, useMotivationStore } from '#/study/achievements/motivationStore';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { joinedItems, useNotificationStore } from '#/study/inbox/notificationStore';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { joinedRecord } from '#/study/record/joinedRecord';
import { useStudyStore } from '#/study/record/studyStore';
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
    const news: ReadUntil = {};
    /** What has come to the cloud since this device last read that list. */
    const newsOf = async <Item extends object>(name: string, repository: RecordRepository<Item>) => {
      const { values, cursor } = await repository.listSince(readUntil[name]);
      if (cursor) news[name] = cursor;
      return values.map(repository.recordOf);
    };
    const [answers, bookmarks, masteries, practices, exams, results, achievements, notifications, progress] =
      await Promise.all([
        newsOf('answers', answerFirebaseRepository),
        newsOf('bookmarks', bookmarkFirebaseRepository),
        newsOf('questionMastery', questionMasteryFirebaseRepository),
        newsOf('practiceSessions', practiceSessionFirebaseRepository),
        newsOf('examSessions', examSessionFirebaseRepository),
        newsOf('examResults', examResultFirebaseRepository),
        newsOf('achievements', achievementFirebaseRepository),
        newsOf('notifications', notificationFirebaseRepository),
        userProgressRepository.repository.getById(userId),
      ]);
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
