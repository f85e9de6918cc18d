import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { SubjectId } from '#/core/subjects';
import { spacing, subjectColors } from '#/theme';
import { AppCard, type AppCardProps } from './AppCard';
import { AppIcon } from './AppIcon';
import { AppText, useFullTextScale } from './AppText';
import { ProgressBar } from './ProgressBar';
import { SubjectIcon } from './SubjectIcon';

interface SubjectCardProps extends Pick<AppCardProps, 'size' | 'onPress' | 'disabled' | 'loading' | 'selected'> {
  subjectId: SubjectId;
  name: string;
  subtitle?: string;
  /** Percent completed. */
  progress?: number;
  variant?: 'horizontal' | 'compact' | 'featured';
  style?: StyleProp<ViewStyle>;
}

export function SubjectCard({
  subjectId,
  name,
  subtitle,
  progress,
  variant = 'horizontal',
  style,
  ...card
}: SubjectCardProps) {
  useAppColorScheme();
  const { base, soft } = subjectColors[subjectId];
  const isCompact = variant === 'compact';
  const textScale = useFullTextScale();
  const align = isCompact ? 'center' : 'left';
  return (
    <AppCard
      {...card}
      variant={isCompact ? 'outline' : 'elevated'}
      accentColor={base}
      accessibilityLabel={progress === undefined ? name : `${name}, ${progress}% completado`}
      accessibilityHint={card.onPress && 'Abre la asignatura'}
      style={[
        isCompact ? [styles.compact, { width: 108 * textScale }] : styles.row,
        variant === 'featured' && { backgroundColor: soft },
        style,
      ]}
    >
      <SubjectIcon subjectId={subjectId} size={isCompact ? 'md' : 'lg'} />
      <View style={isCompact ? styles.compactTexts : styles.texts}>
        <AppText variant={isCompact ? 'caption' : 'titleSm'} align={align} numberOfLines={2}>
          {name}
        </AppText>
        {subtitle ? (
          <AppText variant="caption" tone="secondary" align={align} numberOfLines={2}>
            {subtitle}
          </AppText>
        ) : null}
        {progress !== undefined && !isCompact ? <ProgressBar size="sm" color={base} value={progress} /> : null}
      </View>
      {card.onPress && !isCompact ? <AppIcon name="chevron" size={19} color={base} /> : null}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  // Little padding at the sides, so that "Competencia" fits on one line in large text.
  compact: {
    minHeight: 112,
    paddingHorizontal: spacing.xs,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
  },
  compactTexts: { alignSelf: 'stretch' },
});
