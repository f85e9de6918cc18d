import { z } from 'zod';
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
});
export type AnswerRecord = z.infer<typeof answerRecordSchema>;

type Answers = readonly AnswerRecord[];

/** By question, the answer that stands last in the list, whatever its time. */
export const lastRecordedAnswers = (answers: Answers): Map<string, AnswerRecord> =>
  new Map(answers.map((answer) => [answer.questionId, answer]));

/** By question, the answer with the greatest time, wherever it stands; of equal times the one that stands last. */
export const newestAnswers = (answers: Answers): Map<string, AnswerRecord> => lastRecordedAnswers(oldestFirst(answers));

/** Answers of the same moment keep their order. */
export const oldestFirst = (answers: Answers): Answers =>
  isOldestFirst(answers)
    ? answers
    : [...answers].sort((a, b) => (a.answeredAt < b.answeredAt ? -1 : a.answeredAt > b.answeredAt ? 1 : 0));

const isOldestFirst = (answers: Answers) =>
  answers.every((answer, index) => index === 0 || (answers[index - 1] as AnswerRecord).answeredAt <= answer.answeredAt);
