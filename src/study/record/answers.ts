import { z } from 'zod';
import { byText } from '#/core/order';
import { questionDifficultySchema, subjectIdSchema } from '../questions/questionSchema';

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
  /** The mock exam in which it was given. */
  examSessionId: z.string().optional(),
});
export type AnswerRecord = z.infer<typeof answerRecordSchema>;

/** Zod takes a second for a year of answers on a cheap phone: it is asked only about what looks odd. */
export const answerHistorySchema = z.custom<AnswerRecord[]>().check(({ value, issues }) => {
  if (Array.isArray(value) && value.every(isPlainlyAnAnswer)) return;
  const { error } = z.array(answerRecordSchema).safeParse(value);
  issues.push(
    ...(error?.issues ?? []).map(({ message, path }) => ({ code: 'custom' as const, message, path, input: value })),
  );
});

const fieldChecks = Object.entries(answerRecordSchema.shape).map(
  ([name, field]) => [name, plainCheckOf(field)] as const,
);
const isPlainlyAnAnswer = (value: unknown) =>
  typeof value === 'object' &&
  value !== null &&
  fieldChecks.every(([name, isRight]) => isRight((value as Record<string, unknown>)[name]));

/** What the schema says of a field, without its long way. */
function plainCheckOf(field: z.core.$ZodType): (value: unknown) => boolean {
  if (field instanceof z.ZodOptional) {
    const isRight = plainCheckOf(field.unwrap());
    return (value) => value === undefined || isRight(value);
  }
  if (field instanceof z.ZodEnum) return (value) => field.options.includes(value as string);
  if (field instanceof z.ZodISODateTime) {
    const { pattern } = field._zod.def;
    return (value) => typeof value === 'string' && pattern?.test(value) === true;
  }
  return (value) => typeof value === field._zod.def.type;
}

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
