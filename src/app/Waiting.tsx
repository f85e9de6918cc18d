import { useEffect, useState } from 'react';
import { LoadingScreen } from '#/ui/states';

/** A shorter wait shows nothing: a loading screen that only flashes is no help. */
const SLOW_MS = 300;

export function Waiting({ message }: { message?: string }) {
  const [isSlow, setIsSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), SLOW_MS);
    return () => clearTimeout(timer);
  }, []);
  return isSlow && <LoadingScreen message={message} />;
}
