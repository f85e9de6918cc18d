import { memo } from 'react';
import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { StructuredReadingPrompt } from '#/study/questions/readingPrompt';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { ReadingCard, ReadingDivider, ReadingHeading } from './ReadingCard';
import { ScaledText } from './ScaledText';

/** A reading text and, on a card of its own, the question about it. */
export const ReadingQuestionPrompt = memo(function ReadingQuestionPrompt({
  prompt: { title, paragraphs, question },
}: {
  prompt: StructuredReadingPrompt;
}) {
  useAppColorScheme();
  return (
    <View role="group" aria-label={`Texto ${title}`} style={styles.column}>
      <ReadingCard>
        <ReadingHeading hint="Lee con calma y busca la evidencia clave" />
        <View style={styles.titleRow}>
          <AppText aria-hidden variant="score" tone="brand" style={styles.quote}>
            “
          </AppText>
          <AppText variant="title" color={colors.readingText} role="heading" aria-level={2} style={styles.title}>
            {title}
          </AppText>
        </View>
        <ReadingDivider />
        {paragraphs.map((paragraph, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: paragraphs never move
          <ScaledText key={at} style={styles.paragraph}>
            {paragraph}
          </ScaledText>
        ))}
        <View style={styles.end}>
          <View style={styles.endLine} />
          <AppText variant="micro" tone="secondary" style={styles.kicker}>
            FIN DEL TEXTO
          </AppText>
          <View style={styles.endLine} />
        </View>
      </ReadingCard>
      <View role="group" aria-label={`Pregunta: ${question}`} style={styles.question}>
        <View style={styles.questionHeading}>
          <View style={styles.questionBadge}>
            <AppIcon name="practice" size={18} color={colors.onPrimary} />
          </View>
          <AppText variant="micro" tone="brand" style={styles.kicker}>
            AHORA RESPONDE
          </AppText>
        </View>
        <ScaledText style={styles.questionText}>{question}</ScaledText>
      </View>
    </View>
  );
});

const styles = createThemedStyleSheet(() => ({
  column: { gap: spacing.lg },
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  quote: { height: 32 },
  title: { flex: 1 },
  paragraph: { color: colors.readingText, fontSize: 16, lineHeight: 26 },
  end: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  endLine: { flex: 1, height: 1, backgroundColor: colors.readingBorder },
  kicker: { letterSpacing: 0.8 },
  question: {
    padding: spacing.lg,
    gap: spacing.md,
    borderWidth: 1,
    borderColor: `${colors.primary}40`,
    borderRadius: radii.lg,
    backgroundColor: colors.blueSoft,
  },
  questionHeading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  questionBadge: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.pill,
    backgroundColor: colors.primarySolid,
  },
  questionText: { fontSize: 18, lineHeight: 26, fontWeight: '700' },
}));
