import { toggled } from '#/core/lists';
import { type SubjectId, subjects } from '#/core/subjects';
import type { ExamMode } from './examSessionReducer';

/** A format of mock exam that was chosen before the setup screen. */
export interface ExamPreset {
  label: string;
  mode: ExamMode;
  questionCount: number;
  durationMinutes: number;
  /** As many questions and minutes as the official test. */
  officialFormat?: boolean;
}

interface ExamLength {
  id: 'brief' | 'standard' | 'full';
  label: string;
  questions: number;
  minutes: number;
  mode: ExamMode;
  officialFormat?: boolean;
}

export const PAES_OFFICIAL_FORMATS: Record<SubjectId, Pick<ExamLength, 'questions' | 'minutes'>> = {
  m1: { questions: 65, minutes: 140 },
  m2: { questions: 55, minutes: 140 },
  lectora: { questions: 65, minutes: 150 },
  ciencias: { questions: 80, minutes: 160 },
  historia: { questions: 65, minutes: 120 },
};

export const getOptions = (leadSubject: SubjectId, isFusion: boolean): ExamLength[] => [
  { id: 'brief', label: 'Breve', questions: 10, minutes: 20, mode: 'mini' },
  { id: 'standard', label: 'Estándar', questions: 20, minutes: 40, mode: 'subject' },
  isFusion
    ? { id: 'full', label: 'Fusión intensiva', questions: 40, minutes: 80, mode: 'subject', officialFormat: false }
    : {
        id: 'full',
        label: 'Formato PAES',
        ...PAES_OFFICIAL_FORMATS[leadSubject],
        mode: 'subject',
        officialFormat: true,
      },
];

export interface ExamChoice {
  /** Whether the exam has several subjects: screens call that "fusión". */
  isFusion: boolean;
  /** In the order in which they were chosen. The first one decides the official format. */
  subjectIds: readonly SubjectId[];
  lengthId: ExamLength['id'];
}

export const initialExamChoice: ExamChoice = { isFusion: false, subjectIds: ['m1'], lengthId: 'brief' };

const leadOf = ({ subjectIds: [lead = 'm1'] }: ExamChoice) => lead;

export function changeSelectionMode(choice: ExamChoice, isFusion: boolean): ExamChoice {
  const lead = leadOf(choice);
  if (!isFusion) return { ...choice, isFusion, subjectIds: [lead] };
  if (choice.subjectIds.length >= 2) return { ...choice, isFusion };
  return { ...choice, isFusion, subjectIds: [lead, lead === 'lectora' ? 'm2' : 'lectora'] };
}

export const toggleSubject = (choice: ExamChoice, id: SubjectId): ExamChoice => ({
  ...choice,
  subjectIds: choice.isFusion ? toggled(choice.subjectIds, id) : [id],
});

/** The exam that results from a choice, and the lengths to choose from. */
export function examOf(choice: ExamChoice) {
  const { isFusion, subjectIds, lengthId } = choice;
  const options = getOptions(leadOf(choice), isFusion);
  const length = options.find(({ id }) => id === lengthId) as ExamLength;
  const chosen = subjects.filter(({ id }) => subjectIds.includes(id));
  const subjectsLabel = chosen.map(({ shortName }) => shortName).join(' + ');
  const preset: ExamPreset = {
    label: `${length.label} · ${subjectsLabel}`,
    mode: length.mode,
    questionCount: length.questions,
    durationMinutes: length.minutes,
    officialFormat: length.officialFormat,
  };
  return { options, length, subjectsLabel, canContinue: !isFusion || subjectIds.length >= 2, preset };
}
