import type { z } from 'zod';
import { appStorage } from '#/platform/appStorage';
import type { Replacement } from '#/platform/appStorage.types';
import { newId } from '../newId';
import { hashSeed } from '../seededRandom';
import { setAsideKey } from '../storageKeys';
import { telemetryService } from '../telemetryService';
import { salvage } from './salvage';
import { tellOnce } from './savingNotices';
import { guestAtDevice, type Heirs, keyOf, readHeirs, type Student } from './storedStudent';

export interface SavedForm {
  key: string;
  /** What may come back from the device. Fields that are missing there keep the state's own defaults. */
  schema: z.ZodObject;
  /** Rises with a change that earlier versions of the app can't read; more fields alone are no such change. */
  version?: number;
  /** Receives a state that was saved under an earlier version. */
  migrate?: (saved: unknown, version: number) => unknown;
}

export interface SavedText {
  key: string;
  text: string | null;
  version: number;
}

/**
 * Where changes wait for whoever can join them with what is saved: those of a version of the app that can't read what a
 * later one has saved, and those of a page that was left before it could save them. A guest's name the guest: they are for
 * the account that has taken over the rest.
 */
const waitingKey = (key: string, whose: number | string) => `${key}::v${whose}`;
export const newWaitingKey = (key: string, guest: string | undefined, madeOf: SavedText | undefined) =>
  waitingKey(key, `${guest ? `@${guest}@` : ''}${newId('left')}-${madeOf ? hashSeed(madeOf.text) : 'unread'}`);
const guestOf = (key: string) => /::v@([^@]+)@/.exec(key)?.[1];
/** Whether what waits under a key was made of this very text, and can take its place. */
export const isMadeOf = (text: string | null, key: string) => key.endsWith(`-${hashSeed(text)}`);
/** The key of what is changed by a text under this one. */
export const ownKey = (key: string) => key.replace(/::v.*/, '');

/** Destroys nothing: what can't be read is set aside before anything takes its place. */
export async function readSaved(form: SavedForm): Promise<SavedText & { state: object }> {
  const { key, version = 0 } = form;
  const text = await appStorage.getItem(key);
  if (text === null) return { key, text, state: {}, version };

  const { state, isWhole, savedBy } = understand(form, text);
  if (savedBy > version) {
    if (isWhole) return { key, text, state, version: savedBy };
    tellOnce('newerApp');
    return readSaved({ ...form, key: waitingKey(key, version) });
  }
  if (!isWhole) {
    await setAside(key, text);
    delete state.readUntil; // What is missing now may still be in the cloud.
  }
  return { key, text, state, version };
}

/** What a guest has under this key is found by the account that takes over the rest, once it reads there. */
export async function leaveToHeir(key: string, guest: string): Promise<Replacement[]> {
  const text = await appStorage.getItem(key);
  if (text === null) return [];
  return [
    { key, before: text, after: null },
    { key: newWaitingKey(key, guest, undefined), after: text },
  ];
}

export interface WaitingText {
  key: string;
  text: string;
  state: object;
  isGuests: boolean;
}

export async function readWaiting(form: SavedForm, student: Student | null): Promise<WaitingText[]> {
  const own = (await appStorage.entries(waitingKey(keyOf(form.key, student), ''))).filter(
    ([key]) => (guestOf(key) ?? guestAtDevice()) === guestAtDevice(),
  );
  const guests = student ? await appStorage.entries(waitingKey(form.key, '@')) : [];
  const { heirs } = guests.length > 0 ? await readHeirs() : { heirs: {} as Heirs };
  const inherited = guests.filter(([key]) => heirs[guestOf(key) ?? ''] === student?.userId);
  return [...own, ...inherited].map(([key, text]) => ({
    key,
    text,
    state: understand(form, text).state,
    isGuests: guestOf(key) !== undefined,
  }));
}

function understand({ schema, version = 0, migrate }: SavedForm, text: string) {
  const stored = parse(text);
  const isOlder = stored !== undefined && stored.version < version;
  const saved = isOlder && migrate ? migrate(stored.state, stored.version) : stored?.state;
  const { data: state = {}, isWhole } = salvage(schema.partial(), saved);
  return { state, isWhole, savedBy: stored?.version ?? version };
}

function parse(text: string): { state: unknown; version: number } | undefined {
  try {
    const stored = JSON.parse(text);
    return stored && typeof stored === 'object' && 'state' in stored ? { version: 0, ...stored } : undefined;
  } catch {
    return undefined; // What can't be parsed is set aside and told by the caller.
  }
}

/** Keeps a text that could not be read whole, before anything is written over it. */
export async function setAside(key: string, text: string) {
  const earlier = await appStorage.getItem(setAsideKey(key));
  if (earlier?.endsWith(text)) return; // Unchanged since the last start.
  await appStorage.setItem(setAsideKey(key), earlier === null ? text : `${earlier}\n${text}`);
  telemetryService.recordError(new Error(`${key}: what was saved could not be read whole`));
}
