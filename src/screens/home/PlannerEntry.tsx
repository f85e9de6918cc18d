import { useAppColorScheme } from '#/core/colorScheme';
import { useStack } from '#/routes/useStack';
import { AdmissionEntryCard } from '../admission/AdmissionEntryCard';

interface PlannerEntryProps {
  description?: string;
  details?: readonly string[];
}

/** Leads from the home tab to the planner. */
export function PlannerEntry({
  description = 'Explora universidades, guarda objetivos y simula con ponderaciones personalizadas.',
  details,
}: PlannerEntryProps) {
  useAppColorScheme();
  const { push } = useStack();
  return (
    <AdmissionEntryCard
      title="Carreras y ponderaciones"
      description={description}
      details={details}
      actionLabel="Ver mis carreras"
      onPress={() => push('MyTargetCareers')}
      testID="home-admission-entry"
    />
  );
}
