import type { ReactNode } from 'react';
import type { Loading } from '#/core/loading';
import { SecondaryButton } from '../SecondaryButton';
import { ErrorState } from './ErrorState';
import { Waiting } from './Waiting';

interface LoadedProps {
  loading: Loading;
  /** What is going on, once the wait is long enough to be told. */
  message?: string;
  /** Where nothing else leads back from a failure. */
  onBack?: () => void;
  children?: ReactNode;
}

/** Its children once all is there; until then a wait, or what failed and a way to try again. */
export function Loaded({ loading: { isReady, failure, retry }, message, onBack, children }: LoadedProps) {
  if (isReady) return children;
  if (!failure) return <Waiting message={message} />;
  return (
    <>
      <ErrorState
        variant="offline"
        title={failure}
        description="Tu avance está guardado. Revisa tu conexión e intenta nuevamente."
        onRetry={retry}
      />
      {onBack ? <SecondaryButton label="Volver" variant="ghost" onPress={onBack} /> : null}
    </>
  );
}
