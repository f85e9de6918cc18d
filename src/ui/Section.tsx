import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from './AppText';

export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <AppText variant="titleSm" role="heading" aria-level={2}>
      {title}
    </AppText>
    {children}
  </View>
);

const styles = StyleSheet.create({ section: { gap: spacing.sm, marginTop: spacing.sm } });
