import { type RouteProp, useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { useAcademicProfile } from '#/admission/planner/useAcademicProfile';
import { useCareerRepository } from '#/admission/planner/useCareerRepository';
import { useCustomWeightings } from '#/admission/planner/useCustomWeightings';
import { useTargetCareers } from '#/admission/planner/useTargetCareers';
import type { RootStackParamList } from '#/routes/routeParams';
import { useStack } from '#/routes/useStack';
import { colors, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { Loaded } from '#/ui/states/Loaded';
import { PlannerScreen } from '../PlannerScreen';
import { TitledCard } from '../TitledCard';
import { StrategyBuilder } from './StrategyBuilder';

/** What to study most for the careers that the student wants. */
export function AdmissionStrategyScreen() {
  const { targetCareerId } = useRoute<RouteProp<RootStackParamList, 'AdmissionStrategy'>>().params ?? {};
  const { push } = useStack();
  const targets = useTargetCareers();
  const sources = [targets, useAcademicProfile(), useCareerRepository(), useCustomWeightings()];
  const hasTargets = targets.targetCareers.length > 0;
  return (
    <PlannerScreen
      artwork="strategy"
      eyebrow="Recomendación explicable"
      title="Estrategia de admisión"
      subtitle="Combina impacto, margen de mejora, dominio, errores y tus carreras objetivo."
    >
      <Loaded sources={sources} message="Analizando objetivos y progreso…">
        <AppCard variant="soft" style={styles.intro}>
          <AppIcon name="sparkles" size={24} color={colors.primary} />
          <View style={styles.texts}>
            <AppText variant="titleSm">Tu siguiente mejor paso</AppText>
            <AppText variant="caption" tone="secondary">
              El avance compara metas y ponderaciones; no es una probabilidad de ingreso.
            </AppText>
          </View>
        </AppCard>
        {hasTargets ? (
          <StrategyBuilder firstTargetId={targetCareerId} />
        ) : (
          <TitledCard
            title="Aún no tienes carreras objetivo"
            description="Agrega una carrera para recibir recomendaciones de estudio."
          >
            <PrimaryButton label="Explorar carreras" onPress={() => push('CareerExplorer')} />
          </TitledCard>
        )}
      </Loaded>
    </PlannerScreen>
  );
}

const styles = StyleSheet.create({
  intro: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xxs },
});
