import { View } from 'react-native';
import { asSentences } from '#/core/wording';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';

interface AdmissionEntryCardProps {
  title: string;
  description: string;
  /** Further lines. */
  details?: readonly string[];
  /** The last line: it says where a press leads. */
  actionLabel?: string;
  onPress: () => void;
  testID?: string;
}

/** Leads from other tabs into the planner. */
export const AdmissionEntryCard = ({
  title,
  description,
  details = [],
  actionLabel,
  onPress,
  testID,
}: AdmissionEntryCardProps) => (
  <AppCard
    variant="outline"
    onPress={onPress}
    accessibilityLabel={asSentences(title, description, ...details, actionLabel)}
    testID={testID}
    style={styles.card}
  >
    <View style={styles.tile}>
      <AppIcon name="document" size={24} color={colors.primary} />
    </View>
    <View style={styles.texts}>
      <AppText variant="label">{title}</AppText>
      <AppText variant="caption" tone="secondary">
        {description}
      </AppText>
      {details.map((detail) => (
        <AppText key={detail} variant="micro" tone="secondary">
          {detail}
        </AppText>
      ))}
      {actionLabel ? (
        <AppText variant="caption" tone="brand">
          {actionLabel}
        </AppText>
      ) : null}
    </View>
    <AppIcon name="chevron" size={18} color={colors.primary} />
  </AppCard>
);

const styles = createThemedStyleSheet(() => ({
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  tile: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.md,
    backgroundColor: colors.blueSoft,
  },
  texts: { flex: 1, gap: spacing.xxs },
}));
