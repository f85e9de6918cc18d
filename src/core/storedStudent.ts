import { z } from 'zod';
import { appStorage } from '#/platform/appStorage';
import type { Replacement } from '#/platform/appStorage.types';
import { DEVICE_PATIENCE_MS, deferred } from './deferred';
import { finishWipe, lastWipeText } from './lastWipe';
import { storageKeys } from './storageKeys';

const studentSchema = z.object({
  userId: z.string().min(1),
  email: z.string().nullable(),
  displayName: z.string().nullable(),
  /** By which ways the account can be entered: 'password', 'google.com', 'apple.com'. */
  providers: z.array(z.string()).optional(),
});
export type Student = z.infer<typeof studentSchema>;

interface StoredStudent {
  /** As the device holds it: one small value, which opens the app without a network. */
  text: string | null;
  student: Student | null;
}

let known: StoredStudent | undefined;
let reading: Promise<StoredStudent> | undefined;
const firstReading = deferred(DEVICE_PATIENCE_MS);
const listeners = new Set<(student: Student | null) => void>();

/** Who is at the device: an account, or the guest. Known once `whenStudentIsKnown` has settled. */
export const studentAtDevice = () => known?.student ?? null;

/** Settles also when the device doesn't answer: a student who is found later is told of. */
export function whenStudentIsKnown() {
  knownStudent().catch(() => undefined); // Whoever reads the stores asks again.
  return firstReading.whenSettled();
}

/**
 * What a page that is left knows is worth nothing once the device has been emptied, and what a guest has done is an
 * account's once it has taken that over: another guest must not find it.
 */
export const asLongAsKnown = (): Replacement[] => {
  const still = (key: string, text: string | null) => ({ key, before: text, after: text });
  if (!known) return [];
  const wipe = still(storageKeys.wipe, lastWipeText());
  return known.student ? [wipe] : [wipe, still(storageKeys.student, known.text)];
};

export async function knownStudent(): Promise<StoredStudent> {
  if (known) return known;
  reading ??= readFirst();
  try {
    const found = await reading;
    const isLate = firstReading.isSettled() && !known;
    known ??= found;
    if (isLate) tellOfStudent();
    return known;
  } finally {
    reading = undefined;
    firstReading.settle();
  }
}

/** A wipe that is still to be done takes whoever was there along. */
async function readFirst() {
  const [isEmptied, found] = await Promise.all([finishWipe(), readStudent()]);
  return isEmptied ? readStudent() : found;
}

export async function readStudent(): Promise<StoredStudent> {
  const text = await appStorage.getItem(storageKeys.student);
  try {
    return { text, student: studentSchema.safeParse(JSON.parse(text ?? 'null')).data ?? null };
  } catch {
    return { text, student: null }; // Firebase, which comes later, knows who is signed in.
  }
}

export function setStudent(next: StoredStudent) {
  known = next;
}

/** Hears of each change, once the stores hold the next student's data. */
export function onStudentChange(listener: (student: Student | null) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function tellOfStudent() {
  for (const hear of [...listeners]) hear(studentAtDevice());
}
