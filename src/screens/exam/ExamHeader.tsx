import { useGoBack } from '#/routes/useGoBack';
import { AppText } from '#/ui/AppText';
import { TopBar } from '../question/TopBar';
import { ExamClock } from './ExamClock';
import { type ExamPartProps, useCurrentQuestion } from './examState';

export function ExamHeader(exam: ExamPartProps) {
  const number = useCurrentQuestion(exam).position + 1;
  const count = exam.questions.length;
  return (
    <TopBar
      leaveLabel="Salir del simulacro"
      onLeave={useGoBack()}
      number={number}
      count={count}
      right={<ExamClock {...exam} />}
    >
      <AppText variant="micro" tone="secondary">
        {`PREGUNTA ${number} DE ${count}`}
      </AppText>
    </TopBar>
  );
}
