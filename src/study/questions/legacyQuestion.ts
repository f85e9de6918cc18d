import { z } from 'zod';
import { parseQuestion, type Question, questionDifficultySchema, subjectIdSchema } from './questionSchema';

const text = z.string().min(1);

/** The older, flat form, used by the seed questions and by old documents in the cloud. */
export const legacyQuestionInputSchema = z.object({
  id: text,
  subjectId: subjectIdSchema,
  topic: text,
  prompt: text,
  context: text.optional(),
  passageId: text.optional(),
  options: z.array(text).min(2).max(5),
  correctIndex: z.number().int().min(0),
  explanation: text,
  hint: text.optional(),
  difficulty: questionDifficultySchema,
});
export type LegacyQuestionInput = z.input<typeof legacyQuestionInputSchema>;

const AUTHOR = 'quillora-editorial';
const CREATED = '2026-01-01T00:00:00.000Z';

/** Throws if the explanation has fewer than 20 characters: it is also the question's justification. */
export function toQuestion(input: unknown): Question {
  const { subjectId, context, options, correctIndex, ...older } = legacyQuestionInputSchema.parse(input);
  const { id, topic, difficulty, prompt, explanation } = older;
  if (correctIndex >= options.length) throw new Error(`correctIndex fuera de rango para la pregunta ${id}.`);

  const alternatives = options.map((option, index) => {
    const label = 'ABCDE'.charAt(index);
    return { id: `${id}-alternative-${label}`, label, content: [{ type: 'text', text: option }] };
  });
  const question = parseQuestion({
    id,
    subject: subjectId,
    topic,
    subtopic: topic,
    difficulty,
    competency: 'Resolución de problemas',
    skill: 'Aplicar',
    passageId: context ? (older.passageId ?? `passage-${id}`) : null,
    prompt,
    promptRichContent: [{ type: 'paragraph', text: prompt }],
    alternatives,
    correctAlternativeId: alternatives[correctIndex]?.id,
    explanation,
    hint: older.hint ?? null,
    imageId: null,
    estimatedTimeSeconds: 90,
    tags: [subjectId, topic, difficulty],
    internalSource: 'quillora-seed-v1',
    status: 'reviewed',
    deliveryStatus: 'active',
    version: 1,
    createdAt: CREATED,
    updatedAt: CREATED,
    academicValidation: {
      authorId: AUTHOR,
      verificationMethod: 'independent_solution',
      answerJustification: explanation,
      confidenceLevel: 'medium',
      changeHistory: [
        {
          id: `change-${id}-v1`,
          questionVersion: 1,
          changedAt: CREATED,
          changedBy: AUTHOR,
          summary: 'Creación inicial de la pregunta.',
          changedFields: ['*'],
        },
      ],
      reviews: [],
      suspension: null,
    },
  });
  return context ? { ...question, context } : question;
}
