import type { RecordSource } from '#/admission/planner/useRecords';
import { ErrorState } from '#/ui/states/ErrorState';
import { Waiting } from '#/ui/states/Waiting';

export const areRead = (sources: readonly RecordSource[]) => sources.every(({ loading, error }) => !loading && !error);

interface UnreadProps {
  sources: readonly RecordSource[];
  message: string;
  failureTitle?: string;
}

/** Stands for records that are still being read, or that can't be. */
export function Unread({ sources, message, failureTitle = 'No pudimos leer tus datos' }: UnreadProps) {
  const failed = sources.find(({ error }) => error);
  if (!failed?.error) return <Waiting message={message} />;
  return (
    <ErrorState
      title={failureTitle}
      description={failed.error.message}
      onRetry={() => Promise.all(sources.filter(({ error }) => error).map(({ reload }) => reload()))}
    />
  );
}
