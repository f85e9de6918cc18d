import { utcDayOf } from '#/core/days';
import type { AnswerRecord } from './answers';
import type { StudyDayActivity } from './streak';

/** What a history of answers says about its days. A question counts once a day, with its longest time. */
export class StudyDays {
  private readonly byDate = new Map<string, StudyDayActivity & { answeredQuestionIds: string[] }>();
  private readonly longestSeconds = new Map<string, number>();

  add({ answeredAt, questionId, activeSeconds = 0 }: AnswerRecord) {
    const date = utcDayOf(answeredAt);
    const day = this.byDate.get(date) ?? { ...emptyDay, date, answeredQuestionIds: [] };
    const questionOfDay = `${date}${questionId}`;
    const before = this.longestSeconds.get(questionOfDay);
    const longest = Math.max(before ?? 0, activeSeconds);
    if (before === undefined) day.answeredQuestionIds.push(questionId);
    day.activeSeconds += longest - (before ?? 0);
    this.longestSeconds.set(questionOfDay, longest);
    this.byDate.set(date, day);
  }

  all(): StudyDayActivity[] {
    return [...this.byDate.values()];
  }
}

const emptyDay = { activeSeconds: 0, completedPractice: false, completedExam: false };

/** Kept for the list they belong to, so that a new answer doesn't walk a year of them. */
const daysOfList = new WeakMap<readonly AnswerRecord[], StudyDays>();

/** Whoever takes the days may add to them: they no longer belong to the list. */
export function takeStudyDays(answers: readonly AnswerRecord[]): StudyDays {
  const kept = daysOfList.get(answers);
  daysOfList.delete(answers);
  if (kept) return kept;
  const days = new StudyDays();
  for (const answer of answers) days.add(answer);
  return days;
}

export const keepStudyDays = (answers: readonly AnswerRecord[], days: StudyDays) => daysOfList.set(answers, days);
