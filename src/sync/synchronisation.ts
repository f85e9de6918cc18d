const listeners = new Set<(userId: string) => void>();

/** Hears when device and cloud have been brought together, as far as the cloud answered. */
export function onSynchronised(listener: (userId: string) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function tellSynchronised(userId: string) {
  for (const hear of [...listeners]) hear(userId);
}
