import { z } from 'zod';

const text = z.string().min(1);
const trimmed = (least: number) => z.string().trim().min(least);
const dateTime = z.iso.datetime();
const version = z.number().int().positive();

/** Other names that the built-in blocks use for one of the five methods below. */
export const VERIFICATION_SYNONYMS: Readonly<Record<string, 'source_crosscheck'>> = {
  source_cross_check: 'source_crosscheck',
  textual_evidence_review: 'source_crosscheck',
};

export const academicVerificationMethodSchema = z.preprocess(
  (value) => (typeof value === 'string' ? (VERIFICATION_SYNONYMS[value] ?? value) : value),
  z.enum([
    'independent_solution',
    'calculation_reproduction',
    'source_crosscheck',
    'expert_judgment',
    'empirical_check',
  ]),
);
export const academicConfidenceSchema = z.enum(['low', 'medium', 'high']);
export const academicCheckResultSchema = z.enum(['passed', 'failed', 'not_applicable']);

export const academicReviewChecksSchema = z.object({
  singleCorrectAlternative: academicCheckResultSchema,
  calculations: academicCheckResultSchema,
  units: academicCheckResultSchema,
  wording: academicCheckResultSchema,
  ambiguity: academicCheckResultSchema,
  imageCorrespondence: academicCheckResultSchema,
  explanation: academicCheckResultSchema,
  difficulty: academicCheckResultSchema,
  competencyAndTopic: academicCheckResultSchema,
});

export const academicReviewSchema = z.object({
  id: text,
  reviewerId: text,
  reviewedAt: dateTime,
  questionVersion: version,
  verificationMethod: academicVerificationMethodSchema,
  independentSolution: trimmed(20),
  selectedAlternativeId: text,
  confidenceLevel: academicConfidenceSchema,
  reviewedIndependently: z.literal(true),
  checks: academicReviewChecksSchema,
  verdict: z.enum(['approved', 'changes_required', 'rejected']),
  notes: trimmed(1).nullish(),
});
export type AcademicReview = z.output<typeof academicReviewSchema>;

export const questionChangeSchema = z.object({
  id: text,
  questionVersion: version,
  changedAt: dateTime,
  changedBy: text,
  summary: trimmed(3),
  changedFields: z.array(text).min(1),
});

export const questionSuspensionSchema = z.object({
  suspendedAt: dateTime,
  suspendedBy: text,
  reason: trimmed(10),
  reportIds: z.array(text).default([]),
});

export const academicValidationSchema = z.object({
  authorId: text,
  verificationMethod: academicVerificationMethodSchema,
  answerJustification: trimmed(20),
  confidenceLevel: academicConfidenceSchema,
  changeHistory: z.array(questionChangeSchema).min(1),
  reviews: z.array(academicReviewSchema).default([]),
  suspension: questionSuspensionSchema.nullish(),
});
