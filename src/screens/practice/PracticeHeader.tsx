import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useAuthSession } from '#/account/useAuthSession';
import { useStack } from '#/routes/useStack';
import { useNotificationStore } from '#/study/inbox/notificationStore';
import { interactions, palette, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { ChileIllustrationHeader } from '#/ui/artwork/ChileIllustrationHeader';
import { Brand } from '#/ui/Brand';
import { IconButton } from '#/ui/IconButton';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';

/** Looks the same in both colour schemes. */
export const PracticeHeader = memo(function PracticeHeader({ isTall }: { isTall: boolean }) {
  const { push, openTab } = useStack();
  const unread = useNotificationStore(({ items }) => items.filter(({ readAt }) => !readAt).length);
  const { session } = useAuthSession();
  const [initial = 'E'] = session?.displayName?.trim().toLocaleUpperCase('es-CL') ?? '';
  const height = isTall ? 290 : 230;
  return (
    <View style={[styles.band, { minHeight: height }]}>
      <ChileIllustrationHeader variant="night" height={height} style={styles.picture} />
      <View style={styles.shade} />
      <ResponsiveContainer contentStyle={styles.content}>
        <View style={styles.topRow}>
          <Brand onDark variant="title" style={styles.brand} />
          <View>
            <IconButton
              icon="bell"
              size="sm"
              variant="inverse"
              accessibilityLabel={`Notificaciones, ${unread} sin leer`}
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
        <View style={styles.titles}>
          <AppText variant="display" tone="inverse" role="heading" aria-level={1}>
            Practicar
          </AppText>
          <AppText variant="body" tone="inverseSecondary">
            Elige una asignatura
          </AppText>
        </View>
      </ResponsiveContainer>
    </View>
  );
});

const styles = StyleSheet.create({
  band: { overflow: 'hidden', backgroundColor: palette.navyDark },
  picture: { position: 'absolute', top: 0, left: 0, height: '100%' },
  shade: { position: 'absolute', inset: 0, backgroundColor: palette.navyDark, opacity: 0.24 },
  content: { paddingHorizontal: spacing.lg, paddingBottom: 30 + spacing.lg },
  topRow: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  brand: { flex: 1 },
  dot: {
    position: 'absolute',
    top: 9,
    right: 10,
    width: 10,
    height: 10,
    borderWidth: 1.5,
    borderRadius: radii.pill,
    borderColor: palette.navyDark,
    backgroundColor: '#FF7A77',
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
  titles: { gap: spacing.xxs, paddingTop: spacing.lg },
});
