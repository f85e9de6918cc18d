import { z } from 'zod';
import { byText } from '#/core/order';
import { type SubjectId, subjectIds } from '#/core/subjects';
import { type QuestionDifficulty, questionDifficultySchema, subjectIdSchema } from '../questions/questionSchema';

/** One answered question. Its question and its time together tell it from every other answer. */
export const answerRecordSchema = z.object({
  questionId: z.string(),
  subjectId: subjectIdSchema,
  topic: z.string().optional(),
  difficulty: questionDifficultySchema.optional(),
  selectedIndex: z.number(),
  correct: z.boolean(),
  answeredAt: z.iso.datetime({ offset: true }),
  activeSeconds: z.number().optional(),
  estimatedTimeSeconds: z.number().optional(),
  usedHint: z.boolean().optional(),
});
export type AnswerRecord = z.infer<typeof answerRecordSchema>;

/** The schema takes a second for a year of answers on a cheap phone: it is asked only about what looks odd. */
export const answerHistorySchema = z.custom<AnswerRecord[]>().check(({ value, issues }) => {
  if (Array.isArray(value) && value.every(isPlainlyAnAnswer)) return;
  const { error } = z.array(answerRecordSchema).safeParse(value);
  issues.push(
    ...(error?.issues ?? []).map(({ message, path }) => ({ code: 'custom' as const, message, path, input: value })),
  );
});

function isPlainlyAnAnswer(value: unknown) {
  const answer = value as Record<keyof AnswerRecord, unknown> | null;
  const maybe = (type: string, field: unknown) => field === undefined || typeof field === type;
  return (
    typeof answer?.questionId === 'string' &&
    subjectIds.includes(answer.subjectId as SubjectId) &&
    maybe('string', answer.topic) &&
    (answer.difficulty === undefined || difficulties.includes(answer.difficulty as QuestionDifficulty)) &&
    typeof answer.selectedIndex === 'number' &&
    typeof answer.correct === 'boolean' &&
    typeof answer.answeredAt === 'string' &&
    answer.answeredAt.charAt(10) === 'T' &&
    !Number.isNaN(Date.parse(answer.answeredAt)) &&
    maybe('number', answer.activeSeconds) &&
    maybe('number', answer.estimatedTimeSeconds) &&
    maybe('boolean', answer.usedHint)
  );
}
const difficulties = questionDifficultySchema.options;

type Answers = readonly AnswerRecord[];

/** By question, the answer that stands last in the list, whatever its time. */
export function lastRecordedAnswers(answers: Answers): ReadonlyMap<string, AnswerRecord> {
  const known = lastAnswers.get(answers) ?? new Map(answers.map((answer) => [answer.questionId, answer]));
  lastAnswers.set(answers, known);
  return known;
}

/** A search asks again with every letter that is typed. */
const lastAnswers = new WeakMap<Answers, ReadonlyMap<string, AnswerRecord>>();

/** By question, the answer with the greatest time, wherever it stands; of equal times the one that stands last. */
export const newestAnswers = (answers: Answers) => lastRecordedAnswers(oldestFirst(answers));

/** Answers of the same moment keep their order. */
export const oldestFirst = (answers: Answers): Answers =>
  isOldestFirst(answers) ? answers : [...answers].sort(byText(({ answeredAt }) => answeredAt));

/** A history cut at a moment: what came before it, and what has come since. */
export function splitAnswers(answers: Answers, moment: Date): { earlier: Answers; since: Answers } {
  const inTime = oldestFirst(answers);
  const start = moment.getTime();
  const first = inTime.findLastIndex(({ answeredAt }) => Date.parse(answeredAt) < start) + 1;
  return { earlier: inTime.slice(0, first), since: inTime.slice(first) };
}

/** Those that a history doesn't hold yet: all of them, unless some are as old as what it ends with. */
export function missingAnswers(history: Answers, answers: Answers): Answers {
  const last = history.at(-1)?.answeredAt ?? '';
  const isHeld = ({ questionId, answeredAt }: AnswerRecord) =>
    history.some((held) => held.answeredAt === answeredAt && held.questionId === questionId);
  return answers.filter((answer) => answer.answeredAt > last || !isHeld(answer));
}

const isOldestFirst = (answers: Answers) =>
  answers.every((answer, index) => index === 0 || (answers[index - 1] as AnswerRecord).answeredAt <= answer.answeredAt);
