import { Platform } from 'react-native';
import { LOCAL_NOTIFICATION_CATEGORIES } from '#/study/inbox/notificationCategories';
import { useNotificationStore } from '#/study/inbox/notificationStore';
import { SettingSwitch } from '#/ui/SettingSwitch';

const DESCRIPTION = Platform.select({
  web: 'De estudio, racha y plan diario. Suenan en la app del teléfono.',
  default: 'Recordatorios de estudio, racha y plan diario.',
});

/** One switch for everything that the app itself reminds of. */
export function RemindersSwitch() {
  const isOn = useNotificationStore(({ preferences }) =>
    LOCAL_NOTIFICATION_CATEGORIES.some((category) => preferences[category]),
  );
  return <SettingSwitch title="Recordatorios" description={DESCRIPTION} value={isOn} onValueChange={toggleReminders} />;
}

function toggleReminders(enabled: boolean) {
  const { setPreference } = useNotificationStore.getState();
  for (const category of LOCAL_NOTIFICATION_CATEGORIES) setPreference(category, enabled);
}
