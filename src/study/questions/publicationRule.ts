import type { AcademicReview } from './academicSchemas';
import type { QuestionDocument } from './questionSchema';

/** Finds "20°C" but not "20 °C": `\b` needs a digit or a letter right before the sign. */
const UNITS = /\b(mm|cm|km|kg|mg|ml|litros?|m\/s|km\/h|°c|pesos?|horas?|minutos?|segundos?)\b/i;

/** Needs approving reviews of this version by two people other than the author. */
export function mayBePublished(question: QuestionDocument) {
  const { academicValidation: record, promptRichContent, alternatives } = question;
  const hasImage =
    !!question.imageId ||
    [...promptRichContent, ...alternatives.flatMap(({ content }) => content)].some(({ type }) => type === 'image');
  const mustPass: (keyof AcademicReview['checks'])[] = [
    'singleCorrectAlternative',
    'wording',
    'ambiguity',
    'explanation',
    'difficulty',
    'competencyAndTopic',
  ];
  if (['m1', 'm2'].includes(question.subject) || promptRichContent.some(({ type }) => type === 'math'))
    mustPass.push('calculations');
  if (UNITS.test(question.prompt)) mustPass.push('units');
  if (hasImage) mustPass.push('imageCorrespondence');

  const approving = record.reviews.filter(
    (review) =>
      review.questionVersion === question.version &&
      review.verdict === 'approved' &&
      review.reviewerId !== record.authorId &&
      review.selectedAlternativeId === question.correctAlternativeId &&
      review.confidenceLevel !== 'low' &&
      mustPass.every((check) => review.checks[check] === 'passed') &&
      !Object.values(review.checks).includes('failed'),
  );
  return new Set(approving.map(({ reviewerId }) => reviewerId)).size >= 2;
}
