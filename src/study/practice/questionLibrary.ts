import { groupBy } from '#/core/lists';
import type { SubjectId } from '#/core/subjects';
import type { Question } from '../questions/questionSchema';
import type { QuestionHistoryInsight } from '../record/questionHistory';
import { topicMasteryKey } from '../record/topicMastery';

export const ALL = 'all';

export interface LibraryFilter {
  subjectId: SubjectId | typeof ALL;
  /** A topic without questions counts as `ALL`. */
  topic: string;
}

/** The questions of the failed or saved list that match a filter, and the topics to choose from. */
export function questionLibrary(
  questions: readonly Question[],
  questionIds: ReadonlySet<string>,
  filter: LibraryFilter,
) {
  const ofSubject = questions.filter(
    ({ id, subjectId }) => (filter.subjectId === ALL || subjectId === filter.subjectId) && questionIds.has(id),
  );
  const topics = [...new Set(ofSubject.map(({ topic }) => topic))].sort();
  const topic = topics.includes(filter.topic) ? filter.topic : ALL;
  const visible = topic === ALL ? ofSubject : ofSubject.filter((question) => question.topic === topic);
  return { topics, topic, visible };
}

export interface TopicGroup {
  key: string;
  subjectId: SubjectId;
  topic: string;
  /** Wrong answers to all questions of the topic. */
  errors: number;
  questions: Question[];
}

/** In the order of the first question of each topic. */
export function groupByTopic(
  questions: readonly Question[],
  insights: ReadonlyMap<string, QuestionHistoryInsight>,
): TopicGroup[] {
  const keyOf = ({ subjectId, topic }: Question) => topicMasteryKey(subjectId, topic);
  return groupBy(questions, keyOf).map((ofTopic) => {
    const [first] = ofTopic;
    const errors = ofTopic.reduce((sum, { id }) => sum + (insights.get(id)?.errors ?? 0), 0);
    return { key: keyOf(first), subjectId: first.subjectId, topic: first.topic, errors, questions: ofTopic };
  });
}
