import { clock } from '#/core/clock';
import { addDays, type DayText, daysBetween } from '#/core/days';

/**
 * Streaks are counted anew from all days: a stricter rule has to begin on a day of its own, or students lose what they
 * have.
 */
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

type Time = string | number | Date;

interface StreakOptions {
  asOfDate?: Time;
  protectedDates?: readonly Time[];
  previousBest?: number;
  /** Whether the day that broke the run may be protected now. */
  grantProtection?: boolean;
}

const dayOf = (time: Time): DayText =>
  typeof time === 'string' && time.length === 10 ? time : new Date(time).toISOString().slice(0, 10);

/** Kept for the life of the app: a year of days is walked after every answer. */
const daysBefore = new Map<DayText, DayText>();
function dayBefore(day: DayText): DayText {
  const known = daysBefore.get(day);
  if (known) return known;
  const before = addDays(day, -1);
  daysBefore.set(day, before);
  return before;
}

/** Looks no further than it must: a day may hold hundreds of answers. */
function hasDistinct(ids: readonly string[], least: number) {
  const seen = new Set<string>();
  return ids.some((id) => seen.add(id).size >= least);
}

export class StreakService {
  qualifies({ activeSeconds, answeredQuestionIds, completedPractice, completedExam }: StudyDayActivity): boolean {
    const byQuestions =
      activeSeconds >= STREAK_RULES.minimumActiveSeconds &&
      hasDistinct(answeredQuestionIds, STREAK_RULES.minimumDistinctQuestions);
    const bySession =
      (completedPractice || completedExam) && activeSeconds >= STREAK_RULES.minimumCompletedSessionSeconds;
    return byQuestions || bySession;
  }

  evaluate(
    days: readonly StudyDayActivity[],
    { asOfDate = clock.now(), protectedDates = [], previousBest = 0, grantProtection = false }: StreakOptions = {},
  ): StreakEvaluation {
    const qualified = new Set(days.filter((day) => this.qualifies(day)).map((day) => dayOf(day.date)));
    const covered = new Set(protectedDates.map(dayOf));
    const walkBackFrom = (lastDay: DayText) => {
      let day = lastDay;
      let length = 0;
      for (; qualified.has(day) || covered.has(day); day = dayBefore(day)) length += 1;
      return { length, breakDay: day };
    };

    const today = dayOf(asOfDate);
    const lastDay = qualified.has(today) ? today : dayBefore(today);
    const { breakDay } = walkBackFrom(lastDay);
    const protects =
      grantProtection &&
      [...qualified].some((day) => day < breakDay) &&
      [...covered].every((day) => Math.abs(daysBetween(day, breakDay)) >= STREAK_RULES.protectionWindowDays);
    if (protects) covered.add(breakDay);

    const currentStreak = walkBackFrom(lastDay).length;
    return {
      currentStreak,
      bestStreak: Math.max(previousBest, currentStreak, longestRun(new Set([...qualified, ...covered]))),
      qualifiedDates: [...qualified].sort(),
      protectedDates: [...covered].sort(),
      newlyProtectedDate: protects ? breakDay : null,
    };
  }
}

function longestRun(days: ReadonlySet<DayText>) {
  let longest = 0;
  let run = 0;
  let previous: DayText | undefined;
  for (const day of [...days].sort()) {
    run = dayBefore(day) === previous ? run + 1 : 1;
    longest = Math.max(longest, run);
    previous = day;
  }
  return longest;
}

export const streakService = new StreakService();
