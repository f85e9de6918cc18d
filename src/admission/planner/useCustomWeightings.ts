import { useMemo } from 'react';
import { storageKeys } from '#/core/storageKeys';
import { useNotificationStore } from '#/study/inbox/notificationStore';
import type { WeightingConfiguration } from '../data/catalogueSchemas';
import { weightingConfigurationRepository } from '../data/repositories';
import { currentProfile, followProgress } from './followProgress';
import { recordProjectionHistoryEvent } from './recordProjections';
import { useRecords } from './useRecords';

async function recordChange({ id, name, updatedAt }: WeightingConfiguration) {
  const profile = await currentProfile();
  if (profile)
    await recordProjectionHistoryEvent({
      profile,
      eventType: 'weighting_changed',
      eventLabel: 'Ponderación personalizada modificada.',
      weightingConfigurationId: id,
    });
  useNotificationStore.getState().receive({
    id: `admission-weighting-${id}-${updatedAt}`,
    category: 'admission_weighting_updated',
    source: 'local',
    title: 'Ponderación personalizada actualizada',
    body: `${name} está disponible para revisar y comparar en tus carreras objetivo.`,
    createdAt: updatedAt,
    readAt: null,
    destination: 'admission',
    metadata: { weightingConfigurationId: id },
  });
  followProgress(profile);
}

/** The student's own ways of weighing careers, the latest first. */
export function useCustomWeightings() {
  const { records, shown, ...reading } = useRecords({
    storageKey: storageKeys.admissionWeightingConfigurations,
    read: weightingConfigurationRepository.list,
    failure: 'No se pudieron cargar las ponderaciones.',
  });
  const actions = useMemo(
    () => ({
      save: async (configuration: WeightingConfiguration) => {
        const saved = await shown(weightingConfigurationRepository.save(configuration));
        await recordChange(saved);
        return saved;
      },
      remove: (id: string) => shown(weightingConfigurationRepository.remove(id)),
      getRevisionHistory: weightingConfigurationRepository.getRevisionHistory,
    }),
    [shown],
  );
  return { weightings: records, ...reading, ...actions };
}
