import { z } from 'zod';

/** The reasons for reporting a question, in the order in which the sheet lists them. */
export const questionReportReasons = [
  { id: 'incorrect_answer', label: 'La respuesta marcada parece incorrecta.' },
  { id: 'multiple_answers', label: 'Hay más de una respuesta posible.' },
  { id: 'prompt_error', label: 'El enunciado tiene un error.' },
  { id: 'explanation_error', label: 'La explicación tiene un error.' },
  { id: 'image_mismatch', label: 'La imagen no corresponde.' },
  { id: 'other', label: 'Otro.' },
] as const;

export const questionReportReasonSchema = z.enum(questionReportReasons.map(({ id }) => id));
export type QuestionReportReason = z.output<typeof questionReportReasonSchema>;

export const questionReportSchema = z.object({
  questionId: z.string().min(1),
  userId: z.string().min(1),
  selectedAlternativeId: z.string().min(1).nullable(),
  questionVersion: z.number().int().positive(),
  reason: questionReportReasonSchema,
  comment: z.string().trim().max(600).optional(),
});
export type QuestionReport = z.output<typeof questionReportSchema>;
