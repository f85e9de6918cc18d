import { withAppTheme } from '#/core/colorScheme';
import { useWayBack } from '#/routes/useGoBack';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { EmptyState } from '#/ui/states';

/** Stands for every screen that is still to be built. */
export const ComingScreen = withAppTheme(function ComingScreen() {
  return (
    <ScreenContainer contentStyle={{ justifyContent: 'center' }}>
      <ComingPanel />
    </ScreenContainer>
  );
});

export const ComingPanel = () => (
  <EmptyState
    title="Esta parte está en camino"
    description="Todavía la estamos construyendo. Llegará con una próxima actualización de Quillora."
    actionLabel="Volver"
    onAction={useWayBack()}
  />
);
