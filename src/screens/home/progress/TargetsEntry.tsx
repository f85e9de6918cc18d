import { useAppColorScheme } from '#/core/colorScheme';
import { useStack } from '#/routes/useStack';
import { AdmissionEntryCard } from '../../admission/AdmissionEntryCard';

/** For a student who has no career in view yet. */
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
