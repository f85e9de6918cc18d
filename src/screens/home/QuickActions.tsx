import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { MainTabParamList } from '#/routes/routeParams';
import { useStack } from '#/routes/useStack';
import { radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { type Tone, toneColors } from '#/ui/tones';
import { useAccessibleLayout } from '#/ui/useAccessibleLayout';

interface HomeDashboardAction {
  title: string;
  description: string;
  icon: AppIconName;
  tone: Tone;
  tab: keyof MainTabParamList;
}

const actions: readonly HomeDashboardAction[] = [
  { title: 'Practicar', description: 'Preguntas por asignatura', icon: 'practice', tone: 'blue', tab: 'Practicar' },
  { title: 'Simulacro', description: 'Ensayos completos tipo PAES', icon: 'exam', tone: 'turquoise', tab: 'Simulacro' },
  {
    title: 'Ensayos',
    description: 'Ensayos por tema y dificultad',
    icon: 'document',
    tone: 'purple',
    tab: 'Practicar',
  },
  { title: 'Progreso', description: 'Analiza tu avance y mejora', icon: 'progress', tone: 'orange', tab: 'Progreso' },
];

export const QuickActions = memo(function QuickActions() {
  useAppColorScheme();
  const { openTab } = useStack();
  const isStacked = useAccessibleLayout();
  return (
    <View style={styles.cards}>
      {actions.map(({ title, description, icon, tone, tab }) => {
        const { base, soft } = toneColors(tone);
        return (
          <AppCard
            key={title}
            variant="outline"
            accessibilityLabel={`${title}. ${description}`}
            onPress={() => openTab(tab)}
            style={[styles.card, { flexBasis: isStacked ? '100%' : '47%' }]}
          >
            <View style={styles.top}>
              <View style={[styles.tile, { backgroundColor: soft }]}>
                <AppIcon name={icon} size={22} color={base} />
              </View>
              <AppIcon name="arrow" size={18} color={base} />
            </View>
            <AppText variant="titleSm" numberOfLines={1}>
              {title}
            </AppText>
            <AppText variant="caption" tone="secondary" numberOfLines={3}>
              {description}
            </AppText>
          </AppCard>
        );
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  card: { flexGrow: 1, gap: spacing.xxs },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: spacing.xs },
  tile: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: radii.sm },
});
