import { createStore, type StoreApi } from 'zustand';
import { clock } from '#/core/clock';
import { clamp } from '#/core/numbers';
import type { Question } from '../questions/questionSchema';
import type { AnswerRecord } from '../record/answers';
import { useStudyStore } from '../record/studyStore';
import { type PracticeAnswers, unansweredQuestionNumbers } from './practiceResult';
import type { PracticeSessionRecord, PracticeSettings } from './practiceSession';
import { usePracticeSessionStore } from './practiceSessionStore';

/** Whoever left the phone lying about has not studied that long. */
const LONGEST_ANSWER_SECONDS = 600;

interface PracticeRunState {
  position: number;
  /** Picked for the current question and not confirmed yet. */
  choice: number | undefined;
  answers: PracticeAnswers;
  markedQuestionIds: string[];
  isHintOpen: boolean;
  /** Goes on by itself after each answer, without explaining it. */
  isFast: boolean;
  /** Of a timed practice. */
  remainingSeconds: number | undefined;
  /** The result shows: no question is open any more. */
  isOver: boolean;

  choose: (alternative: number) => void;
  /** Records the choice; nothing comes back when there was nothing to record. */
  confirm: () => AnswerRecord | undefined;
  /** Goes on, or ends the practice. At the end unanswered questions hold it up: their numbers come back. */
  next: () => readonly number[];
  goTo: (position: number) => void;
  finish: () => void;
  tick: () => void;
  toggleHint: () => void;
  toggleFast: () => void;
  /** A marked question is also a saved one. Tells whether it is marked now. */
  toggleMarked: () => boolean;
  /** Takes over what another device or another tab did in this practice. */
  follow: () => void;
}

/** What it takes to go on with a practice later. */
export type PracticeProgress = Pick<PracticeSessionRecord, 'status' | 'currentIndex' | 'answers' | 'markedQuestionIds'>;

export const progressOf = (run: PracticeRun): PracticeProgress => {
  const { isOver, position, answers, markedQuestionIds } = run.getState();
  return { status: isOver ? 'completed' : 'active', currentIndex: position, answers, markedQuestionIds };
};

export interface PracticeRun extends StoreApi<PracticeRunState> {
  questions: readonly Question[];
  sessionId: string;
  /** As they were when the practice was created; without a record it has none. */
  settings: PracticeSettings | undefined;
}

/**
 * A practice while the student is in it. It begins where the session's record stands and writes every step back there;
 * one without a record begins with the progress that its screen has kept.
 */
export function startPracticeRun(
  questions: readonly Question[],
  sessionId: string,
  progress?: PracticeProgress,
): PracticeRun {
  const session = (): PracticeSessionRecord | undefined => usePracticeSessionStore.getState().sessions[sessionId];
  const hintedIds = new Set<string>();
  let shownAt = clock.now();

  const run = createStore<PracticeRunState>()((set, get) => {
    const currentQuestion = () => (get().isOver ? undefined : questions[get().position]);
    const change = (changes: Partial<PracticeRunState>) => {
      set(changes);
      const { position, markedQuestionIds, remainingSeconds } = get();
      usePracticeSessionStore
        .getState()
        .updateSessionProgress(sessionId, { currentIndex: position, markedQuestionIds, remainingSeconds });
    };

    return {
      ...stateOf(questions, session() ?? progress),
      choose: (choice) => {
        const question = currentQuestion();
        if (question && !get().answers[question.id]) set({ choice });
      },
      confirm: () => {
        const question = currentQuestion();
        const { choice, answers } = get();
        if (!question || choice === undefined || answers[question.id]) return undefined;
        const now = clock.now();
        const answeredAt = new Date(now).toISOString();
        const correct = choice === question.correctIndex;
        const answer: AnswerRecord = {
          questionId: question.id,
          subjectId: question.subjectId,
          topic: question.topic,
          difficulty: question.difficulty,
          selectedIndex: choice,
          correct,
          answeredAt,
          activeSeconds: clamp(Math.round((now - shownAt) / 1000), 0, LONGEST_ANSWER_SECONDS),
          estimatedTimeSeconds: question.estimatedTimeSeconds,
          usedHint: hintedIds.has(question.id),
        };
        const given = { selectedIndex: choice, confirmed: true, correct, answeredAt };
        useStudyStore.getState().recordAnswer(answer);
        usePracticeSessionStore.getState().recordSessionAnswer(sessionId, question.id, given);
        set({ answers: { ...answers, [question.id]: given }, choice: undefined, isHintOpen: false });
        return answer;
      },
      next: () => {
        const { position, answers, isOver } = get();
        if (isOver) return [];
        if (position < questions.length - 1) {
          get().goTo(position + 1);
          return [];
        }
        const ids = questions.map(({ id }) => id);
        const pending = unansweredQuestionNumbers(ids, Object.keys(answers));
        if (pending.length === 0) get().finish();
        return pending;
      },
      goTo: (position) => {
        if (get().isOver) return;
        shownAt = clock.now();
        change({ position, choice: undefined, isHintOpen: false });
      },
      finish: () => {
        if (get().isOver) return;
        set({ isOver: true });
        usePracticeSessionStore.getState().updateSessionStatus(sessionId, 'completed');
      },
      tick: () => {
        const { remainingSeconds, isOver } = get();
        if (remainingSeconds === undefined || isOver) return;
        change({ remainingSeconds: Math.max(0, remainingSeconds - 1) });
        if (remainingSeconds <= 1) get().finish();
      },
      toggleHint: () => {
        const question = currentQuestion();
        if (!question) return;
        hintedIds.add(question.id);
        set(({ isHintOpen }) => ({ isHintOpen: !isHintOpen }));
      },
      toggleFast: () => set(({ isFast }) => ({ isFast: !isFast, isHintOpen: false })),
      toggleMarked: () => {
        const question = currentQuestion();
        if (!question) return false;
        const { savedQuestionIds, toggleSaved } = useStudyStore.getState();
        const isSaved = savedQuestionIds.includes(question.id);
        const others = get().markedQuestionIds.filter((id) => id !== question.id);
        const willBeMarked = !isSaved && others.length === get().markedQuestionIds.length;
        change({ markedQuestionIds: willBeMarked ? [...others, question.id] : others });
        if (isSaved !== willBeMarked) toggleSaved(question.id);
        return willBeMarked;
      },
      follow: () => {
        const { answers, isOver } = stateOf(questions, session());
        const hasNews = Object.keys(answers).some((id) => !get().answers[id]);
        if (hasNews) set({ answers: { ...answers, ...get().answers } });
        if (isOver && !get().isOver) set({ isOver });
      },
    };
  });
  return Object.assign(run, { questions, sessionId, settings: session()?.settings });
}

function stateOf(questions: readonly Question[], session: Partial<PracticeSessionRecord> = {}) {
  const { settings, status, currentIndex = 0, answers = {}, markedQuestionIds = [], remainingSeconds } = session;
  return {
    position: clamp(currentIndex, 0, questions.length - 1),
    choice: undefined,
    answers: Object.fromEntries(Object.entries(answers).filter(([, { confirmed }]) => confirmed)),
    markedQuestionIds,
    isHintOpen: false,
    isFast: false,
    remainingSeconds: settings?.timing === 'timed' ? (remainingSeconds ?? settings.durationMinutes * 60) : undefined,
    isOver: status !== undefined && status !== 'active',
  };
}
