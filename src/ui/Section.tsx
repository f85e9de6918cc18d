import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from './AppText';

interface SectionProps {
  title: string;
  /** At the end of the heading's row. */
  note?: string;
  children: ReactNode;
}

export const Section = ({ title, note, children }: SectionProps) => (
  <View style={styles.section}>
    <View style={styles.heading}>
      <AppText variant="titleSm" role="heading" aria-level={2}>
        {title}
      </AppText>
      {note ? (
        <AppText variant="caption" tone="secondary">
          {note}
        </AppText>
      ) : null}
    </View>
    {children}
  </View>
);

const styles = StyleSheet.create({
  section: { gap: spacing.sm, marginTop: spacing.sm },
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: spacing.sm,
  },
});
