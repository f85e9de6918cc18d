import { withAppTheme } from '#/core/colorScheme';
import { useWayBack } from '#/routes/useGoBack';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { EmptyState } from '#/ui/states';

/** Stands for every screen that is still to be built. */
export const ComingScreen = withAppTheme(function ComingScreen() {
  const goBack = useWayBack();
  return (
    <ScreenContainer contentStyle={{ justifyContent: 'center' }}>
      <EmptyState
        title="Esta parte está en camino"
        description="Todavía la estamos construyendo. Llegará con una próxima actualización de Quillora."
        actionLabel="Volver"
        onAction={goBack}
      />
    </ScreenContainer>
  );
});
