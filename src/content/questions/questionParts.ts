import type { BlockQuestion } from './authoring';

/** The question's number in its block, from the end of its id. */
export const numberOf = (question: BlockQuestion) => Number(question.id.slice(-4));

/** The alternatives' texts from A to D. */
export const alternativeTexts = (question: BlockQuestion) =>
  question.alternatives.map(({ content }) => content[0]?.text ?? '');

/** The position of the right alternative, from 0. */
export const correctIndex = (question: BlockQuestion) =>
  question.alternatives.findIndex(({ id }) => id === question.correctAlternativeId);
