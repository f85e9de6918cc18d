import { formatDay } from '#/core/days';
import { groupBy } from '#/core/lists';
import { percentage } from '#/core/numbers';
import { byText } from '#/core/order';
import type { SubjectId } from '#/core/subjects';
import { estimatedPaesScore } from '../exams/scoring';
import type { Question } from '../questions/questionSchema';
import { type AnswerRecord, newestAnswers, oldestFirst } from '../record/answers';
import type { PracticeSessionRecord } from './practiceSession';

export interface TopicPracticeDetails {
  name: string;
  availableQuestions: number;
  /** The percentage of answered questions whose latest answer is right. */
  masteryPercent: number;
  failedQuestions: number;
  difficulty: 'Básica' | 'Intermedia' | 'Avanzada';
}

export interface SubjectPracticeDetails {
  subjectId: SubjectId;
  /** Null until a question was answered. */
  estimatedScore: number | null;
  progressPercent: number;
  lastSessionLabel: 'Última práctica' | 'Última actividad' | 'Sin actividad';
  lastSessionDetail: string;
  /** In the order of their first questions. */
  topics: TopicPracticeDetails[];
}

export function buildSubjectPracticeDetails(
  subjectId: SubjectId,
  questions: readonly Question[],
  answers: readonly AnswerRecord[],
  sessions: readonly PracticeSessionRecord[],
): SubjectPracticeDetails {
  const isOfSubject = (item: { subjectId: SubjectId }) => item.subjectId === subjectId;
  const ownQuestions = questions.filter(isOfSubject);
  const ownAnswers = answers.filter(isOfSubject);
  const latest = newestAnswers(ownAnswers);
  const right = ownAnswers.filter(({ correct }) => correct).length;
  return {
    subjectId,
    estimatedScore: ownAnswers.length > 0 ? estimatedPaesScore(right, ownAnswers.length) : null,
    progressPercent: percentage(ownQuestions.filter(({ id }) => latest.has(id)).length, ownQuestions.length),
    ...lastSession(sessions.filter(isOfSubject), ownAnswers),
    topics: groupBy(ownQuestions, ({ topic }) => topic).map((ofTopic) => topicDetails(ofTopic, latest)),
  };
}

function topicDetails(
  questions: readonly [Question, ...Question[]],
  latest: ReadonlyMap<string, AnswerRecord>,
): TopicPracticeDetails {
  const given = questions.map(({ id }) => latest.get(id)).filter((answer) => answer !== undefined);
  const right = given.filter(({ correct }) => correct).length;
  return {
    name: questions[0].topic,
    availableQuestions: questions.length,
    masteryPercent: percentage(right, given.length),
    failedQuestions: given.length - right,
    difficulty: topicDifficulty(questions),
  };
}

/** The level of the topic's hardest question. */
function topicDifficulty(questions: readonly Question[]): TopicPracticeDetails['difficulty'] {
  const has = (wanted: Question['difficulty']) => questions.some(({ difficulty }) => difficulty === wanted);
  if (has('Avanzada')) return 'Avanzada';
  return has('Intermedia') ? 'Intermedia' : 'Básica';
}

function lastSession(
  sessions: readonly PracticeSessionRecord[],
  answers: readonly AnswerRecord[],
): Pick<SubjectPracticeDetails, 'lastSessionLabel' | 'lastSessionDetail'> {
  const session = sessions
    .filter(({ status, answers: given }) => status === 'completed' || Object.keys(given).length > 0)
    .sort(byText(({ updatedAt }) => updatedAt))
    .at(-1);
  if (session) {
    const confirmed = Object.values(session.answers).filter((answer) => answer.confirmed);
    const right = confirmed.filter(({ correct }) => correct).length;
    return {
      lastSessionLabel: 'Última práctica',
      lastSessionDetail: `${formatDay(session.updatedAt)} · ${right} de ${confirmed.length} correctas`,
    };
  }
  const activity = oldestFirst(answers).at(-1);
  return activity
    ? { lastSessionLabel: 'Última actividad', lastSessionDetail: formatDay(activity.answeredAt) }
    : { lastSessionLabel: 'Sin actividad', lastSessionDetail: 'Aún no has practicado esta asignatura.' };
}
