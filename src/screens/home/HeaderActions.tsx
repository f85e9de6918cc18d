import { Pressable, StyleSheet, View } from 'react-native';
import { useStack } from '#/routes/useStack';
import { useNotificationStore } from '#/study/inbox/notificationStore';
import { gradients, interactions, palette, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { IconButton } from '#/ui/IconButton';
import { useStudentName } from './useStudentName';

/** The buttons for the inbox and the profile, at the top of a tab. They look the same in both colour schemes. */
export function HeaderActions({ bellName = 'Notificaciones' }: { bellName?: string }) {
  const { push, openTab } = useStack();
  const unread = useNotificationStore(({ items }) => items.filter(({ readAt }) => !readAt).length);
  const { initial } = useStudentName();
  return (
    <View style={styles.row}>
      <View>
        <IconButton
          icon="bell"
          size="sm"
          variant="inverse"
          accessibilityLabel={`${bellName}, ${unread} sin leer`}
          onPress={() => push('Notifications')}
        />
        {unread > 0 ? <View style={styles.dot} /> : null}
      </View>
      <Pressable
        role="button"
        aria-label="Abrir perfil"
        onPress={() => openTab('Perfil')}
        style={({ pressed }) => [styles.avatar, pressed && { opacity: interactions.pressedOpacity }]}
      >
        <AppText variant="titleSm" tone="inverse" maxFontSizeMultiplier={1.4}>
          {initial}
        </AppText>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  dot: {
    position: 'absolute',
    top: 9,
    right: 10,
    width: 10,
    height: 10,
    borderWidth: 1.5,
    borderRadius: radii.pill,
    borderColor: palette.navyDark,
    backgroundColor: gradients.coral[1],
    pointerEvents: 'none',
  },
  avatar: {
    width: interactions.minTouchTarget,
    height: interactions.minTouchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.pill,
    backgroundColor: palette.blue,
  },
});
