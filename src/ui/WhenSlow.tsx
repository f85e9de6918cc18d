import { type ReactNode, useEffect, useState } from 'react';

const SLOW_MS = 300;

/** What tells of a wait. A shorter one shows nothing: a loading sign that only flashes is no help. */
export function WhenSlow({ children }: { children: ReactNode }) {
  const [isSlow, setIsSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), SLOW_MS);
    return () => clearTimeout(timer);
  }, []);
  return isSlow && children;
}
