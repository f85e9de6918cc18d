import { expandBlock } from '#/content/questions/authoring';
import { DAY_MS } from '#/core/days';
import { achievementEvidenceOf } from '#/study/achievements/achievementEvidence';
import { achievementService } from '#/study/achievements/achievements';
import { studyPlanService } from '#/study/plan/studyPlanService';
import { selectPracticeQuestionIds } from '#/study/practice/practiceQuestionSelection';
import { defaultPracticeSettings } from '#/study/practice/practiceSession';
import { readBuiltInQuestions } from '#/study/questions/builtInQuestions';
import type { AnswerRecord } from '#/study/record/answers';
import { emptyStudyRecord, type StudyRecord, withAnswers } from '#/study/record/studyRecord';
import { sampleSources } from '../sampleBank';

export const name = 'A year of study (10,000 answers)';

const ANSWERS = 10_000;
const TENTH = ANSWERS / 10;
const ANSWERS_A_DAY = 27;
const EXAM_ANSWERS = 65;
const ROUNDS = 60;
const START_MS = Date.parse('2026-01-01T12:00:00.000Z');
const NOW = new Date(START_MS + 380 * DAY_MS).toISOString();

const questions = readBuiltInQuestions(sampleSources().map(expandBlock));

function answerNumber(index: number): AnswerRecord {
  const question = questions[(index * 7919) % questions.length] as (typeof questions)[number];
  const { id: questionId, subjectId, topic, difficulty, estimatedTimeSeconds } = question;
  const answeredAt = START_MS + Math.floor(index / ANSWERS_A_DAY) * DAY_MS + (index % ANSWERS_A_DAY) * 60_000;
  return {
    questionId,
    subjectId,
    topic,
    difficulty,
    selectedIndex: index % 4,
    correct: index % 3 !== 0,
    answeredAt: new Date(answeredAt).toISOString(),
    activeSeconds: 20 + (index % 90),
    estimatedTimeSeconds,
    usedHint: false,
  };
}

const after = (record: StudyRecord, answers: AnswerRecord[]): StudyRecord => ({
  ...record,
  ...withAnswers(record, answers, NOW),
});
const answersFrom = (start: number, count: number) =>
  Array.from({ length: count }, (_, index) => answerNumber(start + index));

/** Rounds of all works alternate, so that a busy moment of the machine meets them alike; the middle one counts. */
function timesOf<Name extends string>(works: Record<Name, () => unknown>): Record<Name, number> {
  const entries = Object.entries(works) as [Name, () => unknown][];
  const times = Object.fromEntries(entries.map(([key]) => [key, [] as number[]])) as Record<Name, number[]>;
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [key, work] of entries) {
      const start = performance.now();
      work();
      times[key].push(performance.now() - start);
    }
  }
  const middle = (list: number[]) => list.sort((a, b) => a - b)[Math.floor(list.length / 2)] as number;
  return Object.fromEntries(entries.map(([key]) => [key, middle(times[key])])) as Record<Name, number>;
}

/** At most 1 when the work grows no faster than the history. */
function growthOf(what: string, work: (record: StudyRecord) => unknown) {
  const small = after(emptyStudyRecord, answersFrom(0, TENTH));
  const large = after(emptyStudyRecord, answersFrom(0, ANSWERS));
  const times = timesOf({ small: () => work(small), large: () => work(large) });
  return {
    what: `${what}: growth against the growth of the history`,
    ratio: times.large / times.small / 10,
    most: 1.2,
  };
}

function recording() {
  let record = after(emptyStudyRecord, answersFrom(0, ANSWERS));
  let next = ANSWERS;
  const answer = (count: number) => {
    record = after(record, answersFrom(next, count));
    next += count;
  };
  const times = timesOf({
    copy: () => [[...record.answers], { ...record.questionMastery }, { ...record.topicMastery }],
    one: () => answer(1),
    exam: () => answer(EXAM_ANSWERS),
  });
  return [
    { what: 'recording an answer, against copying the list and its maps', ratio: times.one / times.copy, most: 3 },
    { what: `handing in ${EXAM_ANSWERS} answers, against recording one`, ratio: times.exam / times.one, most: 10 },
  ];
}

export async function run() {
  const subjectQuestions = questions.filter(({ subjectId }) => subjectId === 'm1');
  const sources = { completedPractices: 0, results: {}, questions };
  return [
    ...recording(),
    growthOf('writing the record out to be saved', (record) => JSON.stringify(record)),
    growthOf('choosing a practice', ({ answers }) =>
      selectPracticeQuestionIds(subjectQuestions, answers, defaultPracticeSettings, 'seed', NOW),
    ),
    growthOf('judging the achievements', (record) =>
      achievementService.evaluate(achievementEvidenceOf({ ...record, ...sources }), {}, NOW),
    ),
    growthOf('planning a day, with an activity moved for each answer', ({ answers }) =>
      studyPlanService.createDailyPlan({
        date: '2027-01-16',
        settings: { minuteGoal: 30, questionGoal: 15, prioritySubjectIds: ['m1'] },
        evidence: {
          studiedMinutes: 0,
          answeredQuestions: 0,
          answeredBySubject: {},
          completedPractices: 0,
          completedExams: 0,
        },
        excludedActivityIds: answers.map(({ answeredAt }) => `${answeredAt}:mini-exam`),
      }),
    ),
  ];
}
