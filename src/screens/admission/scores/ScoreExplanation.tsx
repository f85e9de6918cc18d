import { getAdmissionScoreRange } from '#/admission/data/admissionConstants';
import type { AcademicScoreDefinition } from '#/admission/engine/academicScores';
import { AppText } from '#/ui/AppText';
import { BottomSheet } from '#/ui/BottomSheet';
import { PrimaryButton } from '#/ui/PrimaryButton';

interface ScoreExplanationProps {
  /** Null while nothing is explained. */
  definition: AcademicScoreDefinition | null;
  processYear: number;
  onClose: () => void;
}

export function ScoreExplanation({ definition, processYear, onClose }: ScoreExplanationProps) {
  const { minimum, maximum } = getAdmissionScoreRange(processYear);
  return (
    <BottomSheet visible={definition !== null} onClose={onClose} title={definition?.label}>
      <AppText>{definition?.description}</AppText>
      <AppText tone="secondary">
        {`Rango configurado para el proceso ${processYear}: ${minimum} a ${maximum} puntos.`}
      </AppText>
      <PrimaryButton label="Entendido" onPress={onClose} />
    </BottomSheet>
  );
}
