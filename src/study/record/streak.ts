import { clock } from '#/core/clock';
import { DAY_MS, type DayText } from '#/core/days';

export const STREAK_RULES = {
  minimumActiveSeconds: 180,
  minimumDistinctQuestions: 3,
  minimumCompletedSessionSeconds: 300,
  protectionWindowDays: 30,
} as const;

export interface StudyDayActivity {
  /** A day, or any time of it; days of the streak are UTC days. */
  date: string;
  activeSeconds: number;
  answeredQuestionIds: readonly string[];
  completedPractice: boolean;
  completedExam: boolean;
}

export interface StreakEvaluation {
  currentStreak: number;
  bestStreak: number;
  qualifiedDates: DayText[];
  protectedDates: DayText[];
  newlyProtectedDate: DayText | null;
}

interface StreakOptions {
  asOfDate?: string | number | Date;
  protectedDates?: readonly (string | number | Date)[];
  previousBest?: number;
  /** Whether the day that broke the run may be protected now. */
  grantProtection?: boolean;
}

/** Days are counted from 1970-01-01, so that the day before is one less. */
const dayNumber = (time: string | number | Date) => Math.floor(new Date(time).getTime() / DAY_MS);
const dayText = (day: number): DayText => new Date(day * DAY_MS).toISOString().slice(0, 10);
const inOrder = (days: ReadonlySet<number>) => [...days].sort((a, b) => a - b).map(dayText);

export class StreakService {
  qualifies({ activeSeconds, answeredQuestionIds, completedPractice, completedExam }: StudyDayActivity): boolean {
    const byQuestions =
      activeSeconds >= STREAK_RULES.minimumActiveSeconds &&
      new Set(answeredQuestionIds).size >= STREAK_RULES.minimumDistinctQuestions;
    const bySession =
      (completedPractice || completedExam) && activeSeconds >= STREAK_RULES.minimumCompletedSessionSeconds;
    return byQuestions || bySession;
  }

  evaluate(
    days: readonly StudyDayActivity[],
    { asOfDate = clock.now(), protectedDates = [], previousBest = 0, grantProtection = false }: StreakOptions = {},
  ): StreakEvaluation {
    const qualified = new Set(days.filter((day) => this.qualifies(day)).map((day) => dayNumber(day.date)));
    const isProtected = new Set(protectedDates.map(dayNumber));
    const runEndingOn = (day: number) => {
      let length = 0;
      while (qualified.has(day - length) || isProtected.has(day - length)) length += 1;
      return length;
    };

    const today = dayNumber(asOfDate);
    const lastDay = qualified.has(today) ? today : today - 1;
    const breakDay = lastDay - runEndingOn(lastDay);
    const protects =
      grantProtection &&
      [...qualified].some((day) => day < breakDay) &&
      [...isProtected].every((day) => Math.abs(day - breakDay) >= STREAK_RULES.protectionWindowDays);
    if (protects) isProtected.add(breakDay);

    const currentStreak = runEndingOn(lastDay);
    const runs = [...qualified, ...isProtected]
      .filter((day) => !qualified.has(day + 1) && !isProtected.has(day + 1))
      .map(runEndingOn);
    return {
      currentStreak,
      bestStreak: Math.max(previousBest, currentStreak, ...runs),
      qualifiedDates: inOrder(qualified),
      protectedDates: inOrder(isProtected),
      newlyProtectedDate: protects ? dayText(breakDay) : null,
    };
  }
}

export const streakService = new StreakService();
