import { z } from 'zod';
import { appStorage } from '#/platform/appStorage';
import type { Replacement } from '#/platform/appStorage.types';
import { clock } from '../clock';
import { DEVICE_PATIENCE_MS, deferred } from '../deferred';
import { newId } from '../newId';
import { storageKeys } from '../storageKeys';
import { finishWipe, lastWipeText } from './lastWipe';

const studentSchema = z.object({
  userId: z.string().min(1),
  email: z.string().nullable(),
  displayName: z.string().nullable(),
  /** By which ways the account can be entered: 'password', 'google.com', 'apple.com'. */
  providers: z.array(z.string()).optional(),
});
export type Student = z.infer<typeof studentSchema>;

export interface StoredStudent {
  /** As the device holds it: one small value, which opens the app without a network. */
  text: string | null;
  student: Student | null;
}

/** The device's first guest has no name of its own; each one who follows an account has. */
export const FIRST_GUEST = 'first';
const guestSchema = z.object({ guestId: z.string() });
export const newGuest = () => JSON.stringify({ guestSince: clock.nowIso(), guestId: newId('guest') });

/** The account that has taken over what each guest of the device did. */
const heirsSchema = z.record(z.string(), z.string());
export type Heirs = z.infer<typeof heirsSchema>;

/** Where the device keeps what is a student's own: the guest has the plain key. */
export const keyOf = (key: string, student: Student | null) => (student ? `${key}:${student.userId}` : key);

let known: StoredStudent | undefined;
let reading: Promise<StoredStudent> | undefined;
const firstReading = deferred(DEVICE_PATIENCE_MS);
const listeners = new Set<(student: Student | null) => void>();

/**
 * Who is at the device: an account, or the guest. Known once `whenStudentIsKnown` has settled. From an account on it stays
 * the same for as long as this run of the app lasts.
 */
export const studentAtDevice = () => known?.student ?? null;
export const isStudentKnown = () => known !== undefined;
export const guestAtDevice = () => (known && !known.student ? guestIn(known.text) : undefined);
export const guestIn = (text: string | null) => guestSchema.safeParse(parse(text)).data?.guestId ?? FIRST_GUEST;

/** Settles also when the device doesn't answer: a student who is found later is told of. */
export function whenStudentIsKnown() {
  knownStudent().catch(() => undefined); // Whoever reads the stores asks again.
  return firstReading.whenSettled();
}

const still = (key: string, text: string | null): Replacement => ({ key, before: text, after: text });
/** What a page that is left knows is worth nothing once the device has been emptied. */
export const unlessWiped = () => still(storageKeys.wipe, lastWipeText());
/** What a guest has done is an account's once it has taken that over: another guest must not find it. */
export const asLongAsGuestStays = () => (known && !known.student ? [still(storageKeys.student, known.text)] : []);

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
  return { text, student: studentSchema.safeParse(parse(text)).data ?? null };
}

export async function readHeirs(): Promise<{ text: string | null; heirs: Heirs }> {
  const text = await appStorage.getItem(storageKeys.heirs);
  return { text, heirs: heirsSchema.safeParse(parse(text)).data ?? {} };
}

function parse(text: string | null): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null; // Firebase, which comes later, knows who is signed in.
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
