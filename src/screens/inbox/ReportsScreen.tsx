import { useGoBack } from '#/routes/useGoBack';
import { colors } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { Screen } from '#/ui/Screen';
import { EmptyState } from '#/ui/states';

export const ReportsScreen = () => (
  <Screen scroll={false}>
    <EmptyState
      isWholeScreen
      icon={<AppIcon name="flag" size={28} color={colors.primary} />}
      title="Reportes enviados"
      description="Aquí podrás revisar el estado de las preguntas que reportes."
      actionLabel="Volver"
      onAction={useGoBack()}
      style={{ flex: 1 }}
    />
  </Screen>
);
