import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

/** Says that the student doesn't meet the requirements of a career, and which minimums she misses. */
export const MissedMinimums = ({ minimums }: { minimums: readonly string[] }) =>
  minimums.length === 0 ? null : (
    <View accessible role="group" aria-label={['No cumple requisitos', ...minimums].join('. ')} style={styles.lines}>
      <AppText variant="label" tone="danger">
        No cumple requisitos
      </AppText>
      {minimums.map((minimum) => (
        <AppText key={minimum} variant="caption" tone="danger">
          {minimum}
        </AppText>
      ))}
    </View>
  );

const styles = StyleSheet.create({ lines: { gap: spacing.xxs } });
