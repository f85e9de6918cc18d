import { formatCount } from './numbers';

export const singularOrPlural = (count: number, one: string, many: string) => (count === 1 ? one : many);

/** "1 pregunta", "1.234 preguntas". */
export const counted = (count: number, one: string, many: string) =>
  `${formatCount(count)} ${singularOrPlural(count, one, many)}`;

/** Joins texts for screen readers. Some end with a full stop already. */
export const asSentences = (...texts: readonly (string | undefined)[]) =>
  texts.filter(Boolean).join('. ').replaceAll('.. ', '. ');
