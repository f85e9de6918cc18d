import type { ExamResultRecord } from '../exams/scoring';
import { completedPracticesOf, type PracticeData } from '../practice/practiceSession';
import type { Question } from '../questions/questionSchema';
import type { StudyRecord } from '../record/studyRecord';
import type { AchievementEvidence } from './achievements';

type Sources = Pick<StudyRecord, 'answers' | 'streak' | 'questionMastery'> &
  Pick<PracticeData, 'sessions' | 'completedPractices'> & {
    results: Readonly<Record<string, ExamResultRecord>>;
    /** Mastered topics count once their questions are loaded. */
    questions: readonly Question[];
  };

export function achievementEvidenceOf(sources: Sources): AchievementEvidence {
  const { answers, streak, questionMastery, results, questions } = sources;
  const masteredTopics = new Set(
    questions
      .filter(({ id }) => questionMastery[id]?.masteredAt)
      .map(({ subjectId, topic }) => `${subjectId}::${topic}`),
  );
  return {
    completedPractices: completedPracticesOf(sources),
    correctAnswers: answers.filter(({ correct }) => correct).length,
    totalAnswers: answers.length,
    currentStreak: streak,
    completedExams: Object.keys(results).length,
    estimatedScoreImprovement: improvementOver(Object.values(results)),
    masteredTopics: masteredTopics.size,
  };
}

function improvementOver(results: readonly ExamResultRecord[]) {
  const inTime = [...results].sort((a, b) => (a.calculatedAt < b.calculatedAt ? -1 : 1));
  return Math.max(0, (inTime.at(-1)?.estimatedScore ?? 0) - (inTime[0]?.estimatedScore ?? 0));
}
