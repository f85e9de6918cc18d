import type { Loadable } from '#/core/loading';
import { AdmissionEntryCard } from '../admission/AdmissionEntryCard';

/** Stands in for the career that the student wants most while something that tells of it can't be read. */
export const UnreadCareer = ({ failed }: { failed: readonly Loadable[] }) => (
  <AdmissionEntryCard
    title="Carreras y ponderaciones"
    description="No pudimos cargar tu carrera principal."
    actionLabel="Reintentar"
    onPress={() => {
      for (const { reload } of failed) reload?.();
    }}
  />
);
