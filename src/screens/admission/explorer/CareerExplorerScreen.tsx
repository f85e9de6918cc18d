import { palette } from '#/theme';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { ErrorState } from '#/ui/states/ErrorState';
import { Waiting } from '#/ui/states/Waiting';
import { PlannerHeader } from '../PlannerScreen';
import { CareerList } from './CareerList';
import { heading } from './ExplorerHeading';
import { useExplorerItems } from './useExplorerItems';

/** Every career that there is, to search, to compare and to aim at. */
export function CareerExplorerScreen() {
  const explorer = useExplorerItems();
  if (!explorer.loading && !explorer.error) return <CareerList explorer={explorer} />;
  return (
    <ScreenContainer safeAreaColor={palette.navyDark}>
      <PlannerHeader {...heading} />
      {explorer.error ? (
        <ErrorState {...failure(explorer.error)} onRetry={explorer.retry} />
      ) : (
        <Waiting message="Cargando carreras…" />
      )}
    </ScreenContainer>
  );
}

const failure = ({ message }: Error) =>
  /network|offline|conect|sin conexi[oó]n/i.test(message)
    ? ({
        variant: 'offline',
        title: 'Sin conexión',
        description: 'El catálogo local sigue disponible cuando finalice la sincronización.',
      } as const)
    : { title: 'No pudimos cargar las carreras', description: message };
