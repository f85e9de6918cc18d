import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { RowsCard } from '#/ui/RowsCard';

interface MenuGroupProps {
  title: string;
  /** The rows of the group. */
  children: ReactNode;
}

export const MenuGroup = ({ title, children }: MenuGroupProps) => (
  <View style={styles.group}>
    <AppText variant="micro" tone="secondary" role="heading" aria-level={2} style={styles.title}>
      {title}
    </AppText>
    <RowsCard>{children}</RowsCard>
  </View>
);

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  title: { letterSpacing: 1.2 },
});
