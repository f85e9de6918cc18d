import { StyleSheet, View } from 'react-native';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import {
  LOCAL_NOTIFICATION_CATEGORIES,
  type NotificationCategory,
  notificationCategoryLabels,
  REMOTE_NOTIFICATION_CATEGORIES,
} from '#/study/inbox/notificationCategories';
import { useNotificationStore } from '#/study/inbox/notificationStore';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { SettingSwitch } from '#/ui/SettingSwitch';
import { MenuGroup } from '../account/MenuGroup';
import { CategoryTile } from './CategoryTile';

export const Preferences = () => (
  <View style={styles.area}>
    <View style={styles.heading}>
      <AppText variant="title" role="heading" aria-level={2}>
        Preferencias
      </AppText>
      <AppText variant="caption" tone="secondary">
        {isFirebaseConfigured()
          ? 'Los recordatorios de estudio, los avisos importantes y las respuestas a tus reportes vienen activos.'
          : 'Los recordatorios de estudio vienen activos.'}
        {' El resto es opcional y puedes cambiarlo cuando quieras.'}
      </AppText>
    </View>
    <PreferenceGroup title="RECORDATORIOS LOCALES" categories={LOCAL_NOTIFICATION_CATEGORIES} />
    {isFirebaseConfigured() ? (
      <PreferenceGroup title="AVISOS REMOTOS" categories={REMOTE_NOTIFICATION_CATEGORIES} />
    ) : null}
  </View>
);

interface PreferenceGroupProps {
  title: string;
  categories: readonly NotificationCategory[];
}

function PreferenceGroup({ title, categories }: PreferenceGroupProps) {
  const { preferences, setPreference } = useNotificationStore();
  return (
    <MenuGroup title={title}>
      {categories.map((category) => (
        <SettingSwitch
          key={category}
          {...notificationCategoryLabels[category]}
          leading={<CategoryTile category={category} />}
          accessibilityLabel={`Notificaciones de ${notificationCategoryLabels[category].title}`}
          value={preferences[category]}
          onValueChange={(isOn) => setPreference(category, isOn)}
        />
      ))}
    </MenuGroup>
  );
}

const styles = StyleSheet.create({
  area: { gap: spacing.lg, padding: spacing.lg, paddingTop: spacing.xxl, paddingBottom: spacing.xxxl },
  heading: { gap: spacing.xs },
});
