import { z } from 'zod';
import { subjectIds } from '#/core/subjects';
import { academicValidationSchema } from './academicSchemas';
import { mayBePublished } from './publicationRule';
import { richContentBlockSchema } from './richContentSchema';

export const subjectIdSchema = z.enum(subjectIds);
export const questionDifficultySchema = z.enum(['Inicial', 'Intermedia', 'Avanzada']);
export const questionStatusSchema = z.enum(['draft', 'pending_review', 'reviewed', 'published', 'suspended']);
export const questionDeliveryStatusSchema = z.enum(['active', 'annulled']);
export type QuestionDifficulty = z.output<typeof questionDifficultySchema>;
export type QuestionStatus = z.output<typeof questionStatusSchema>;

const text = z.string().min(1);

/** Firestore returns times as objects with a `toDate`. */
const timestamp = z.preprocess((value) => {
  const date = value instanceof Date ? value : (value as { toDate?: () => Date } | null)?.toDate?.();
  return date && !Number.isNaN(date.getTime()) ? date.toISOString() : value;
}, z.iso.datetime());

export const questionAlternativeSchema = z.object({
  id: text,
  label: z.enum(['A', 'B', 'C', 'D', 'E']),
  content: z.array(richContentBlockSchema).min(1),
});

export const passageSchema = z.object({
  id: text,
  subject: subjectIdSchema,
  title: text.optional(),
  content: z.array(richContentBlockSchema).min(1),
  internalSource: text,
  version: z.number().int().positive(),
  status: questionStatusSchema,
  createdAt: timestamp,
  updatedAt: timestamp,
});
export type Passage = z.output<typeof passageSchema>;

const questionFieldsSchema = z.object({
  id: text,
  subject: subjectIdSchema,
  topic: text,
  subtopic: text,
  difficulty: questionDifficultySchema,
  competency: text,
  skill: text,
  passageId: text.nullish(),
  prompt: text,
  promptRichContent: z.array(richContentBlockSchema).min(1),
  alternatives: z.array(questionAlternativeSchema).min(2).max(5),
  correctAlternativeId: text,
  explanation: text,
  hint: text.nullish(),
  imageId: text.nullish(),
  estimatedTimeSeconds: z.number().int().positive(),
  tags: z.array(text).max(24),
  internalSource: text,
  status: questionStatusSchema,
  deliveryStatus: questionDeliveryStatusSchema.default('active'),
  version: z.number().int().positive(),
  createdAt: timestamp,
  updatedAt: timestamp,
  academicValidation: academicValidationSchema,
});
export type QuestionDocument = z.output<typeof questionFieldsSchema>;

export const questionSchema = questionFieldsSchema.superRefine((question, context) => {
  const refuse = (message: string, ...path: (string | number)[]) => context.addIssue({ code: 'custom', message, path });
  const { alternatives, academicValidation: record, status } = question;
  const repeats = <T, Key extends keyof T>(items: readonly T[], key: Key, at: number) =>
    items.findIndex((item) => item[key] === items[at]?.[key]) < at;

  alternatives.forEach((_, at) => {
    if (repeats(alternatives, 'id', at)) refuse('Cada alternativa debe tener un id único.', 'alternatives', at, 'id');
    if (repeats(alternatives, 'label', at))
      refuse('Cada alternativa debe tener una letra única.', 'alternatives', at, 'label');
  });
  if (!alternatives.some(({ id }) => id === question.correctAlternativeId))
    refuse('correctAlternativeId debe referenciar una alternativa existente.', 'correctAlternativeId');
  record.changeHistory.forEach((_, at) => {
    if (repeats(record.changeHistory, 'id', at))
      refuse('Cada entrada del historial debe tener un id único.', 'academicValidation', 'changeHistory', at, 'id');
  });
  if (!record.changeHistory.some(({ questionVersion }) => questionVersion === question.version))
    refuse('El historial debe documentar la versión actual de la pregunta.', 'academicValidation', 'changeHistory');
  record.reviews.forEach((_, at) => {
    if (repeats(record.reviews, 'id', at))
      refuse('Cada revisión debe tener un id único.', 'academicValidation', 'reviews', at, 'id');
  });
  if (status === 'published' && !mayBePublished(question))
    refuse('Una pregunta publicada requiere dos revisiones independientes aprobadas.', 'academicValidation', 'reviews');
  if (status === 'published' && record.confidenceLevel === 'low')
    refuse('Una pregunta publicada no puede tener confianza académica baja.', 'academicValidation', 'confidenceLevel');
  if (status === 'suspended' && !record.suspension)
    refuse(
      'Una pregunta suspendida debe conservar el motivo y responsable de suspensión.',
      'academicValidation',
      'suspension',
    );
});

/** A question as screens read it: the document, with simpler fields added. */
export type Question = QuestionDocument & {
  subjectId: QuestionDocument['subject'];
  options: string[];
  correctIndex: number;
  /** The reading text of a question in the older form. */
  context?: string;
};

export function questionFromDocument(document: QuestionDocument): Question {
  return {
    ...document,
    subjectId: document.subject,
    options: document.alternatives.map(
      ({ content, label }) => content.find((node) => node.type === 'text')?.text ?? label,
    ),
    correctIndex: document.alternatives.findIndex(({ id }) => id === document.correctAlternativeId),
  };
}

export const safeParseQuestion = (document: unknown) => questionSchema.safeParse(document);
export const parseQuestion = (document: unknown): Question => questionFromDocument(questionSchema.parse(document));
