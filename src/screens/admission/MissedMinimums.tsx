import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

/** That a career refuses the student, and by which minimums. */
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
