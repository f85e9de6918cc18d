import type { Question, QuestionDifficulty, QuestionStatus } from './questionSchema';

export interface QuestionFilters {
  subject?: Question['subject'];
  /** The same as `subject`, which wins when both are given. */
  subjectId?: Question['subject'];
  ids?: readonly string[];
  topic?: string;
  subtopic?: string;
  /** Null asks for questions that say they have none. */
  passageId?: string | null;
  difficulties?: readonly QuestionDifficulty[];
  statuses?: readonly QuestionStatus[];
  /** All of them. */
  tags?: readonly string[];
  /** Found as one piece, accents and case aside. */
  search?: string;
  /** 0 is no limit. */
  limit?: number;
}

const fold = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** Folding the whole bank takes longer than a keystroke may. */
const searchedTexts = new WeakMap<Question, string>();

function searchedText(question: Question) {
  const known = searchedTexts.get(question);
  if (known !== undefined) return known;
  const { prompt, topic, subtopic, competency, skill, tags } = question;
  const text = fold([prompt, topic, subtopic, competency, skill, ...tags].join('\0'));
  searchedTexts.set(question, text);
  return text;
}

const isNamed = (wanted: string | undefined, value: string) => !wanted || wanted === value;
const isListed = <T>(wanted: readonly T[] | undefined, value: T) => !wanted || wanted.includes(value);

/** One test for a whole list, so that what is asked is prepared once. */
export function questionFilter(filters: QuestionFilters = {}) {
  const search = filters.search && fold(filters.search);
  const ids = filters.ids && new Set(filters.ids);
  return (question: Question) =>
    isNamed(filters.subject || filters.subjectId, question.subject) &&
    (!ids || ids.has(question.id)) &&
    isNamed(filters.topic, question.topic) &&
    isNamed(filters.subtopic, question.subtopic) &&
    (filters.passageId === undefined || filters.passageId === question.passageId) &&
    isListed(filters.difficulties, question.difficulty) &&
    isListed(filters.statuses, question.status) &&
    (filters.tags ?? []).every((tag) => question.tags.includes(tag)) &&
    (!search || searchedText(question).includes(search));
}

export const questionMatchesFilters = (question: Question, filters?: QuestionFilters) =>
  questionFilter(filters)(question);

/** What is kept of a list, in its order. */
export function filterQuestions(questions: readonly Question[], filters: QuestionFilters = {}) {
  const kept = questions.filter(questionFilter(filters));
  return filters.limit ? kept.slice(0, filters.limit) : kept;
}
