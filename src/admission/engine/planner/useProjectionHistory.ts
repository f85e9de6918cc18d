import { useMemo } from 'react';
import { storageKeys } from '#/core/storageKeys';
import type { CareerProjection } from '../../data/projectionSchemas';
import { type ProjectionFilter, projectionHistoryRepository } from '../../data/repositories';
import { useRecords } from './useRecords';

/** Where the student stood for her careers, the latest first. */
export function useProjectionHistory(filter: ProjectionFilter = {}) {
  const { records, refresh, ...reading } = useRecords({
    storageKey: storageKeys.admissionProjectionHistory,
    read: () => projectionHistoryRepository.list(filter),
    filter,
    failure: 'No se pudo cargar el historial.',
  });
  const actions = useMemo(() => {
    const save = async (projection: CareerProjection) => {
      const saved = await projectionHistoryRepository.save(projection);
      await refresh();
      return saved;
    };
    return {
      save,
      record: save,
      remove: async (id: string) => {
        await projectionHistoryRepository.remove(id);
        await refresh();
      },
      clear: async () => {
        await projectionHistoryRepository.clear();
        await refresh();
      },
    };
  }, [refresh]);
  return { history: records, ...reading, ...actions };
}
