import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { subjectById } from '#/core/subjects';
import type { QueuedTopicPractice } from '#/study/practice/practiceSession';
import { radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { SubjectIcon } from '#/ui/SubjectIcon';

interface QueuedTopicPracticeCardProps {
  practice: Pick<QueuedTopicPractice, 'subjectId' | 'topic'>;
  onPress: () => void;
}

/** Starts a practice on a topic that the student saved for later after a wrong answer. */
export function QueuedTopicPracticeCard({ practice: { subjectId, topic }, onPress }: QueuedTopicPracticeCardProps) {
  useAppColorScheme();
  const { name, color, softColor } = subjectById(subjectId);
  return (
    <AppCard
      variant="outline"
      onPress={onPress}
      testID="queued-topic-practice"
      accessibilityLabel={`Retomar práctica de ${topic} en ${name}`}
      style={[styles.card, { borderColor: color }]}
    >
      <SubjectIcon subjectId={subjectId} />
      <View style={styles.texts}>
        <AppText variant="micro" color={color}>
          PRÁCTICA PARA REFORZAR
        </AppText>
        <AppText variant="titleSm">{`Retomar ${topic}`}</AppText>
        <AppText variant="caption" tone="secondary">
          {`Preparada desde una respuesta incorrecta de ${name}.`}
        </AppText>
      </View>
      <View style={[styles.arrow, { backgroundColor: softColor }]}>
        <AppIcon name="arrow" size={20} color={color} />
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xxs },
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radii.pill },
});
