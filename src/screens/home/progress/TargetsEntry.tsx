import { useAppColorScheme } from '#/core/colorScheme';
import { useStack } from '#/routes/useStack';
import { AdmissionEntryCard } from '../../admission/AdmissionEntryCard';

/** Leads to the list of target careers, for a student who has none yet. */
export function TargetsEntry() {
  useAppColorScheme();
  const { push } = useStack();
  return (
    <AdmissionEntryCard
      title="Mis carreras objetivo"
      description="Prioriza tus alternativas y revisa sus proyecciones."
      onPress={() => push('MyTargetCareers')}
      testID="progress-admission-entry"
    />
  );
}
