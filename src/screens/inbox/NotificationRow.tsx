import { memo } from 'react';
import { Pressable, View } from 'react-native';
import { clock } from '#/core/clock';
import { useAppColorScheme } from '#/core/colorScheme';
import { useEveryMinute } from '#/core/useLocalDay';
import type { NotificationItem } from '#/study/inbox/notificationStore';
import { relativeDate } from '#/study/inbox/relativeDate';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { CategoryTile, categoryColors } from './CategoryTile';

interface NotificationRowProps {
  item: NotificationItem;
  onPress: (item: NotificationItem) => void;
}

export const NotificationRow = memo(function NotificationRowComponent({ item, onPress }: NotificationRowProps) {
  useAppColorScheme();
  const { category, source, title, body, createdAt, readAt } = item;
  const age = useEveryMinute(() => relativeDate(createdAt, clock.now()));
  const press = () => onPress(item);
  return (
    <Pressable
      role="button"
      aria-label={`${readAt ? 'Leída' : 'No leída'}. ${title}. ${body}`}
      onPress={press}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: readAt ? colors.surface : colors.blueSoft },
        pressed && { opacity: interactions.pressedOpacity },
      ]}
    >
      <CategoryTile category={category} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <AppText variant="label" style={styles.title}>
            {title}
          </AppText>
          {readAt ? null : <View style={styles.dot} />}
        </View>
        <AppText variant="bodySm" tone="secondary">
          {body}
        </AppText>
        <View style={styles.heading}>
          <AppText variant="caption" weight="700" color={categoryColors(category).strong}>
            {source === 'local' ? 'Quillora' : 'AVISO'}
          </AppText>
          <AppText variant="caption" tone="secondary">
            {age}
          </AppText>
        </View>
      </View>
      <AppIcon name="chevron" size={18} color={colors.iconMuted} />
    </Pressable>
  );
});

const styles = createThemedStyleSheet(() => ({
  row: {
    minHeight: 92,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  texts: { flex: 1, gap: spacing.xxs },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flexShrink: 1 },
  dot: { width: 8, height: 8, borderRadius: radii.pill, backgroundColor: colors.coral },
}));
