import { useMemo } from 'react';
import { useStack } from '#/routes/useStack';
import { QueuedTopicPracticeCard } from '#/screens/practice/QueuedTopicPracticeCard';
import { readyTopicPractices } from '#/study/practice/practiceSession';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { spacing } from '#/theme';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { ComingPanel } from './ComingScreen';

/** Until there is a home screen: what a practice has promised to the student to be found here. */
export function ComingHome() {
  const { push } = useStack();
  const queued = usePracticeSessionStore((state) => state.queuedTopicPractices);
  const sessions = usePracticeSessionStore((state) => state.sessions);
  const ready = useMemo(() => readyTopicPractices(queued, sessions), [queued, sessions]);
  return (
    <ScreenContainer padded contentStyle={{ justifyContent: 'center', gap: spacing.md }}>
      {ready.map((practice) => (
        <QueuedTopicPracticeCard
          key={practice.id}
          practice={practice}
          onPress={() =>
            push('PracticeSessionLauncher', {
              queuedTopicPracticeId: practice.id,
              subjectId: practice.subjectId,
              topic: practice.topic,
            })
          }
        />
      ))}
      <ComingPanel />
    </ScreenContainer>
  );
}
