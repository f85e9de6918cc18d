import { StyleSheet } from 'react-native';
import { IconButton } from './IconButton';

/** On dark headings. */
export const BackButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton
    icon="chevron"
    size="sm"
    variant="inverse"
    accessibilityLabel="Volver"
    onPress={onPress}
    style={styles.pointingBack}
  />
);

const styles = StyleSheet.create({ pointingBack: { transform: [{ rotate: '180deg' }] } });
