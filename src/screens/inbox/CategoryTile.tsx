import { StyleSheet, View } from 'react-native';
import type { NotificationCategory } from '#/study/inbox/notificationCategories';
import { colors, radii } from '#/theme';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { type Tone, toneColors } from '#/ui/tones';

const looks: Record<NotificationCategory, [icon: AppIconName, tone: Tone | 'success' | 'danger']> = {
  study_reminder: ['clock', 'blue'],
  streak_risk: ['flame', 'orange'],
  daily_plan_pending: ['calendar', 'purple'],
  achievement_unlocked: ['sparkles', 'purple'],
  exam_recommended: ['exam', 'turquoise'],
  admission_dataset_updated: ['document', 'blue'],
  admission_weighting_updated: ['filter', 'purple'],
  admission_goal_reached: ['flag', 'success'],
  admission_reference_near: ['progress', 'orange'],
  admission_official_weights_available: ['document', 'success'],
  important_notice: ['info', 'danger'],
  content_update: ['document', 'blue'],
  question_report_response: ['flag', 'success'],
};

/** The colour of a category's icon and label, and the one behind its icon. */
export function categoryColors(category: NotificationCategory) {
  const [, tone] = looks[category];
  if (tone === 'success') return { strong: colors.success, soft: colors.successSoft };
  if (tone === 'danger') return { strong: colors.danger, soft: colors.dangerSoft };
  const { base, soft } = toneColors(tone);
  return { strong: base, soft };
}

export function CategoryTile({ category }: { category: NotificationCategory }) {
  const [icon] = looks[category];
  const { strong, soft } = categoryColors(category);
  return (
    <View style={[styles.tile, { backgroundColor: soft }]}>
      <AppIcon name={icon} size={20} color={strong} filled={icon === 'flame'} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: radii.sm },
});
