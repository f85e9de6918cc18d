import { afterPaint } from '#/platform/afterPaint';
import { appStorage, onLeave } from '#/platform/appStorage';
import type { Replacement } from '#/platform/appStorage.types';
import { storageKeys } from '../storageKeys';
import {
  asLongAsGuestStays,
  isStudentKnown,
  keyOf,
  knownStudent,
  type Student,
  studentAtDevice,
  unlessWiped,
} from './storedStudent';

export interface Writing {
  replacements: Replacement[];
  /** Called once the device has it. */
  markSaved: () => void;
}

/** A store's part in what is read and saved together. */
export interface Part {
  key: string;
  /** Kept apart for each student of the device. */
  isPersonal: boolean;
  /** Only what has been read may be written over. */
  isRead(): boolean;
  /** Of this student, or the guest; what comes back shows what was read. */
  read(student: Student | null): Promise<() => void>;
  /** Reading has ended, well or not. */
  endLoading(): void;
  /** What has been read is out of date. */
  forget(): void;
  hasUnsaved(): boolean;
  /** The text as of now. */
  write(): Writing;
  /** The text as of now, and where the next start finds it, without what may have to be read first. */
  leave(): Replacement[];
  /** What the device has to hold once an account has taken over what the guest has, and how to show it then. */
  takeOver(student: Student): Promise<{ replacements: Replacement[]; show: () => void }>;
  /** What the device has to hold once somebody else is at it: fields of the device stay as they are. */
  handOn(next: Student | null): Promise<Replacement[]>;
}

export const parts: Part[] = [];
export const personalParts = () => parts.filter(({ isPersonal }) => isPersonal);

/** What goes along with the next write, whichever stores it is for. */
export const writeHooks: (() => Writing)[] = [];

export const writtenElsewhere = new Set<string>();

let work: Promise<unknown> = Promise.resolve();
/** One job after the other, so that no change is lost between reading and writing, or applied twice. */
export function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const run = work.then(job);
  work = run.catch(() => undefined); // Told to whoever asked for the job.
  return run;
}

/** Each store shows its state as soon as it is read. Rejects when one of them can't be read. */
export async function readAll() {
  for (const part of parts)
    for (const key of new Set([part.key, keyOf(part.key, studentAtDevice())]))
      if (writtenElsewhere.delete(key)) part.forget();
  const readings = parts
    .filter((part) => !part.isRead())
    .map(async (part) => {
      try {
        const { student } = await knownStudent(); // Nothing is read before what has to go is gone.
        const show = await part.read(student);
        show();
      } finally {
        part.endLoading();
      }
    });
  for (const reading of await Promise.allSettled(readings)) if (reading.status === 'rejected') throw reading.reason;
}

export async function writeTogether(replacements: readonly Replacement[]): Promise<boolean> {
  const alongside = writeHooks.map((hook) => hook());
  const all = [...replacements, ...alongside.flatMap((writing) => writing.replacements)];
  const isDone = await appStorage.multiReplace(all, true);
  if (isDone) for (const { markSaved } of alongside) markSaved();
  return isDone;
}

/**
 * Writes everything that is unsaved in one go: what a tap changes in several stores is found again whole, or not at all.
 * False when there is something to be read first, because another tab was quicker.
 */
export async function saveAll(): Promise<boolean> {
  if (!parts.some((part) => part.hasUnsaved())) return true;
  await afterPaint(); // Writing out a year of answers takes longer than a frame.
  const unsaved = parts.filter((part) => part.hasUnsaved());
  if (!unsaved.every((part) => part.isRead())) return false;
  const writes = unsaved.map((part) => part.write());
  if (await writeTogether([...asLongAsGuestStays(), ...writes.flatMap(({ replacements }) => replacements)])) {
    for (const { markSaved } of writes) markSaved();
    return true;
  }
  for (const part of unsaved) part.forget();
  writtenElsewhere.add(storageKeys.student); // An account may have taken over what the guest had.
  return false;
}

onLeave(() => {
  const unsaved = parts.filter((part) => part.hasUnsaved());
  if (unsaved.length === 0 || !isStudentKnown()) return [];
  return [
    unlessWiped(),
    ...unsaved.flatMap((part) => part.leave()),
    ...writeHooks.flatMap((hook) => hook().replacements),
  ];
});
