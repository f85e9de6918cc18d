import { onStudentChange } from '#/core/saving/student';
import { onWrittenElsewhere } from '#/platform/appStorage';

/** Receives the storage key of what has changed; without one, everything has. */
type Listener = (storageKey?: string) => void;
const listeners = new Set<Listener>();

export function tellOfChange(storageKey: string) {
  for (const hear of [...listeners]) hear(storageKey);
}

/** Hears of every write, whether the student, a synchronisation or another tab made it, and of another student. */
export function onRecordsChanged(listener: Listener) {
  listeners.add(listener);
  const stopHearingTabs = onWrittenElsewhere((keys) => {
    for (const key of new Set(keys.map((one) => one.split(':')[0]))) listener(key);
  });
  const stopHearingStudents = onStudentChange(() => listener());
  return () => {
    listeners.delete(listener);
    stopHearingTabs();
    stopHearingStudents();
  };
}
