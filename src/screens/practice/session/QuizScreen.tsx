import { type RouteProp, useRoute } from '@react-navigation/native';
import { useEffect, useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { clock } from '#/core/clock';
import { useHasLoaded } from '#/core/useHasLoaded';
import type { RootStackParamList } from '#/routes/routeParams';
import { useGoBack } from '#/routes/useGoBack';
import { practiceQuestions } from '#/study/practice/practiceQuestions';
import { startPracticeRun } from '#/study/practice/practiceRun';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';
import { useStudyStore } from '#/study/record/studyStore';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SecondaryButton } from '#/ui/SecondaryButton';
import { EmptyState, ErrorState, LoadingScreen } from '#/ui/states';
import { PracticeResult } from './PracticeResult';
import { QuestionPage } from './QuestionPage';

type Params = RootStackParamList['QuestionSession'];

export function QuizScreen() {
  const { params } = useRoute<RouteProp<RootStackParamList, 'QuestionSession'>>();
  return <Practice key={JSON.stringify(params)} params={params} />;
}

const stores = [useStudyStore, usePracticeSessionStore];

function Practice({ params }: { params: Params }) {
  const goBack = useGoBack();
  const hasLoaded = useHasLoaded(stores);
  const { data: loaded, isFetching, refetch } = useQuestions(params?.subjectId, params?.topic);
  const questions = useMemo(() => loaded && practiceQuestions(loaded, params), [loaded, params]);

  if (questions && questions.length > 0 && hasLoaded)
    return <OpenPractice questions={questions} sessionId={params?.sessionId} />;
  if (isFetching || !hasLoaded) return <LoadingScreen message="Preparando tus preguntas…" />;
  return (
    <ScreenContainer contentStyle={{ justifyContent: 'center' }}>
      {questions ? (
        <EmptyState
          title="Aún no hay preguntas aquí"
          description="Prueba con otra asignatura o tema."
          actionLabel="Volver"
          onAction={goBack}
        />
      ) : (
        <>
          <ErrorState
            title="No pudimos preparar la práctica"
            description="Revisa tu conexión e inténtalo nuevamente."
            onRetry={refetch}
          />
          <SecondaryButton label="Volver" variant="ghost" onPress={goBack} />
        </>
      )}
    </ScreenContainer>
  );
}

/** The questions stay as they were when the practice opened, whatever is loaded later. */
function OpenPractice({ questions, sessionId }: { questions: readonly Question[]; sessionId?: string }) {
  const [run] = useState(() => startPracticeRun(questions, sessionId ?? `practice-${clock.now()}`));
  const isOver = useStore(run, (state) => state.isOver);
  useEffect(() => usePracticeSessionStore.subscribe(run.getState().follow), [run]);
  return isOver ? <PracticeResult run={run} /> : <QuestionPage run={run} />;
}
