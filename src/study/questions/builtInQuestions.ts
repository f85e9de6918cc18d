import type { BlockQuestion, QuestionBlock } from '#/content/questions/authoring';
import { VERIFICATION_SYNONYMS } from './academicSchemas';
import { parseQuestion, type Question, type QuestionDocument, questionFromDocument } from './questionSchema';

export const parseBuiltInQuestions = (blocks: readonly QuestionBlock[]): Question[] =>
  blocks.flatMap((block) => block.questions.map(parseQuestion));

/**
 * Returns the same as `parseBuiltInQuestions`, as a test checks, but without the full schema, which takes seconds on a
 * cheap phone. Only a question that looks faulty goes through the schema, which then throws.
 */
export const readBuiltInQuestions = (blocks: readonly QuestionBlock[]): Question[] =>
  blocks.flatMap((block) => block.questions.map((question) => read(question) ?? parseQuestion(question)));

function read(question: BlockQuestion): Question | undefined {
  const { alternatives, academicValidation: record } = question;
  const isSound =
    alternatives.some(({ id }) => id === question.correctAlternativeId) &&
    alternatives.every(({ id }, at) => alternatives.findIndex((other) => other.id === id) === at) &&
    record.changeHistory.some(({ questionVersion }) => questionVersion === question.version) &&
    record.answerJustification.trim().length >= 20;
  if (!isSound) return undefined;
  const method = record.verificationMethod;
  const academicValidation = { ...record, verificationMethod: VERIFICATION_SYNONYMS[method] ?? method };
  return questionFromDocument({ ...question, academicValidation } as QuestionDocument);
}
