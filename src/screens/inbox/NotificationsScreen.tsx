import { useMemo, useState } from 'react';
import { FlatList, Platform, Pressable, StyleSheet, View } from 'react-native';
import { openNotificationDestination } from '#/notifications/openNotificationDestination';
import { navigationRef } from '#/routes/navigationRef';
import { useGoBack } from '#/routes/useGoBack';
import { type NotificationItem, useNotificationStore } from '#/study/inbox/notificationStore';
import { colors, interactions, palette, spacing } from '#/theme';
import { AppHeader } from '#/ui/AppHeader';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { responsiveMaxWidths } from '#/ui/responsive';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SegmentedSwitch } from '#/ui/SegmentedSwitch';
import { EmptyState } from '#/ui/states';
import { NotificationRow } from './NotificationRow';
import { PermissionCard } from './PermissionCard';
import { Preferences } from './Preferences';

/** The inbox, and which notices the student wants. */
export function NotificationsScreen() {
  const items = useNotificationStore((state) => state.items);
  const unreadItems = useMemo(() => items.filter(({ readAt }) => !readAt), [items]);
  const [showsUnread, setShowsUnread] = useState(false);
  const unread = unreadItems.length;
  return (
    <ScreenContainer scroll={false} safeAreaColor={palette.navyDark}>
      <AppHeader
        variant="compact"
        size="sm"
        artwork="notifications"
        showBrand={false}
        onBack={useGoBack()}
        title="Notificaciones"
        subtitle={`${unread} sin leer`}
        right={unread > 0 ? <ReadAll /> : undefined}
      />
      <FlatList
        data={showsUnread ? unreadItems : items}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <NotificationRow item={item} onPress={open} />}
        ItemSeparatorComponent={Line}
        initialNumToRender={8}
        maxToRenderPerBatch={8}
        windowSize={7}
        removeClippedSubviews={Platform.OS === 'android'}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <View style={styles.top}>
            <PermissionCard />
            <AppText variant="title" role="heading" aria-level={2}>
              Bandeja
            </AppText>
            <SegmentedSwitch
              areTabs
              label="Bandeja"
              options={['Todas', `No leídas (${unread})`]}
              spokenOptions={['Todas', `${unread} no leídas`]}
              chosen={showsUnread ? 1 : 0}
              onChange={(tab) => setShowsUnread(tab === 1)}
            />
          </View>
        }
        ListEmptyComponent={
          <EmptyState
            icon={<AppIcon name="bell" size={28} color={colors.primary} />}
            title={showsUnread ? 'Todo al día' : 'Sin notificaciones'}
            description={showsUnread ? 'Ya revisaste todas tus novedades.' : 'Tus avisos aparecerán aquí.'}
          />
        }
        ListFooterComponent={<Preferences />}
      />
    </ScreenContainer>
  );
}

function open(item: NotificationItem) {
  useNotificationStore.getState().markRead(item.id);
  if (navigationRef.isReady()) openNotificationDestination(navigationRef, item);
}

const Line = () => <View style={{ height: StyleSheet.hairlineWidth, backgroundColor: colors.track }} />;

const ReadAll = () => (
  <Pressable
    role="button"
    aria-label="Marcar todas como leídas"
    hitSlop={8}
    onPress={useNotificationStore.getState().markAllRead}
    style={({ pressed }) => [styles.readAll, pressed && { opacity: interactions.pressedOpacity }]}
  >
    <AppText variant="label" tone="inverse">
      Leer todas
    </AppText>
  </Pressable>
);

const styles = StyleSheet.create({
  list: { flexGrow: 1, width: '100%', maxWidth: responsiveMaxWidths.standard, alignSelf: 'center' },
  top: { gap: spacing.md, padding: spacing.lg },
  readAll: { minHeight: interactions.minTouchTarget, justifyContent: 'center', paddingHorizontal: spacing.xs },
});
