import { timeOfChange } from '#/core/clock';
import { isSameContent, mergedEach, union } from '#/core/merging';
import { byText } from '#/core/order';
import type { ExamSessionRecord } from './examSessionReducer';
import type { ExamResultRecord } from './scoring';

const STATUS_RANK: Record<ExamSessionRecord['status'], number> = { submitted: 2, expired: 1, active: 0, abandoned: 0 };

/**
 * Merges the copies of an exam on two devices; both devices get the same result. A copy that was handed in stays as it
 * is; if both were, the first one does. Otherwise the answers of both are merged, and the exam is over if one copy's
 * time ran out. Returns `ours` itself if nothing changed.
 */
export function mergedExam(ours: ExamSessionRecord, theirs: ExamSessionRecord): ExamSessionRecord {
  const merged = merge(ours, theirs);
  if (isSameContent(ours, merged)) return ours;
  return isSameContent(theirs, merged) ? theirs : merged;
}

type Results = Record<string, ExamResultRecord>;

export const isResultOf = (result: ExamResultRecord | undefined, session: ExamSessionRecord | undefined) =>
  result !== undefined && result.calculatedAt === session?.updatedAt;

/** Keeps the result that fits the merged exam. If neither does, ours stays until `rescoreMergedExams` replaces it. */
export const mergedResults = (ours: Results, theirs: Results, sessions: Record<string, ExamSessionRecord>) =>
  mergedEach(ours, theirs, (own, their) =>
    isResultOf(their, sessions[their.examSessionId]) && !isSameContent(own, their) ? their : own,
  );

function merge(...copies: [ExamSessionRecord, ExamSessionRecord]): ExamSessionRecord {
  const [earlier, later] = copies.sort(byText((copy) => copy.updatedAt + JSON.stringify(copy))) as typeof copies;
  const isEarlierFinal = earlier.status === 'submitted' || STATUS_RANK[earlier.status] > STATUS_RANK[later.status];
  const { status } = isEarlierFinal ? earlier : later;
  if (status === 'submitted') return isEarlierFinal ? earlier : later;

  const newerOf = (timeIn: (copy: ExamSessionRecord, id: string) => string) => (id: string) =>
    timeIn(earlier, id) > timeIn(later, id) ? earlier : later;
  const answeredLast = newerOf(answeredAt);
  const markedLast = newerOf(markedAt);
  const { questionIds } = later;
  const answers = Object.fromEntries(
    questionIds.flatMap((id) => {
      const answer = answeredLast(id).answers[id];
      return answer === undefined ? [] : [[id, answer]];
    }),
  );
  const timesOf = (timeIn: typeof answeredAt, newest: typeof answeredLast) =>
    Object.fromEntries(questionIds.map((id) => [id, timeIn(newest(id), id)]).filter(([, time]) => time));
  // If merging has changed the answers, the old result must no longer fit the exam: `isResultOf` compares `updatedAt`.
  // Copies that were closed at the same time both have such a result.
  const sameTime = [later, earlier].filter(({ updatedAt }) => updatedAt === later.updatedAt);
  const isNew = status !== later.status || sameTime.some((copy) => !isSameContent(copy.answers, answers));
  return {
    ...later,
    status,
    answers,
    markedQuestionIds: questionIds.filter((id) => markedLast(id).markedQuestionIds.includes(id)),
    shownWarnings: union(later.shownWarnings, earlier.shownWarnings),
    changedAt: { answers: timesOf(answeredAt, answeredLast), marks: timesOf(markedAt, markedLast) },
    updatedAt: isNew ? timeOfChange(later.updatedAt, later.updatedAt) : later.updatedAt,
  };
}

/** When a question was answered; empty if it wasn't. */
const answeredAt = ({ answers, changedAt, updatedAt }: ExamSessionRecord, id: string) =>
  answers[id] === undefined ? '' : (changedAt?.answers[id] ?? updatedAt);
/** When a question was last marked or unmarked; empty if it never was. */
const markedAt = ({ markedQuestionIds, changedAt, updatedAt }: ExamSessionRecord, id: string) =>
  changedAt?.marks[id] ?? (markedQuestionIds.includes(id) ? updatedAt : '');
