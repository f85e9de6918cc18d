import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';

interface TitledCardProps {
  title: string;
  description?: string;
  /** At the end of the heading's row. */
  aside?: ReactNode;
  children?: ReactNode;
}

export const TitledCard = ({ title, description, aside, children }: TitledCardProps) => (
  <AppCard variant="outline" style={styles.card}>
    <View style={styles.heading}>
      <View style={styles.texts}>
        <AppText variant="titleSm" role="heading" aria-level={2}>
          {title}
        </AppText>
        {description ? (
          <AppText variant="caption" tone="secondary">
            {description}
          </AppText>
        ) : null}
      </View>
      {aside}
    </View>
    {children}
  </AppCard>
);

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 160, gap: spacing.xxs },
});
