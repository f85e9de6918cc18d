import { clock } from '#/core/clock';
import { byText } from '#/core/order';
import { FIRST_GUEST, guestAtDevice, type Heirs, readHeirs } from '#/core/saving/storedStudent';
import { joinTakeOver } from '#/core/saving/student';
import { storageKeys } from '#/core/storageKeys';
import { telemetryService } from '#/core/telemetryService';
import { appStorage } from '#/platform/appStorage';
import type { Replacement } from '#/platform/appStorage.types';
import { withLock } from '#/platform/lock';
import { cloudName, collectionNamed, mergeDocuments } from './collections';
import { type Document, operationKey, ownerId, ownerKey, type SyncOperation, type SyncOwner } from './syncRecords';

export type Pairs = [key: string, value: string | null][];
type CacheOwner = SyncOwner | 'public';
export type Copies = Record<string, Document>;
export interface SentOperation {
  operation: SyncOperation;
  /** Why it has to be sent again; absent when the cloud has it. */
  error?: string;
}

/** Every change has a key of its own, so that queueing one costs the same however many wait. */
const queueKey = (id: string) => `${storageKeys.firebaseSyncQueue}:${id}`;
const copiesKey = (collection: string, owner: CacheOwner) =>
  `${storageKeys.firebaseCache}:${owner === 'public' ? owner : ownerKey(owner)}::${collection}`;

/** Queues a change in somebody else's write, in place of the one that waits for the same document. */
export const queueEntry = (operation: SyncOperation): Replacement => ({
  key: queueKey(operation.id),
  after: JSON.stringify(operation),
});

/** Whoever reads the queue in order to change it holds this lock: tabs share one queue. */
export const withQueueLock = <T>(work: () => Promise<T>) => withLock('quillora-sync-queue', work);

/**
 * One write for what `plan` makes of what it reads. Changes that are saved along with a store come without the lock: when
 * one comes in between, it is read and planned again.
 */
const exchange = (plan: () => Promise<Replacement[]>) =>
  withQueueLock(async () => {
    let replacements: Replacement[];
    do replacements = await plan();
    while (replacements.length > 0 && !(await appStorage.multiReplace(replacements)));
  });

function parse<T>(text: string | null): T | undefined {
  if (text === null) return undefined;
  try {
    return JSON.parse(text);
  } catch (error) {
    telemetryService.recordError(error); // The next write takes its place.
    return undefined;
  }
}

/** The device's first guest is known by an id that lies here; later ones by their own. */
let firstGuestId: string | undefined;

interface SyncMetadata {
  guestId: string;
  lastSyncedAt: string | null;
}
const readMetadata = async (): Promise<SyncMetadata> => ({
  guestId: '',
  lastSyncedAt: null,
  ...parse<Partial<SyncMetadata>>(await appStorage.getItem(storageKeys.firebaseSyncMetadata)),
});
const changeMetadata = async (change: Partial<SyncMetadata>) => {
  const metadata = JSON.stringify({ ...(await readMetadata()), ...change });
  await appStorage.setItem(storageKeys.firebaseSyncMetadata, metadata);
};

/** What the device remembers of the cloud: changes that wait to be sent, and copies of what was read. */
export const firebaseSyncStorage = {
  async getGuestId(guest = guestAtDevice() ?? FIRST_GUEST) {
    if (guest !== FIRST_GUEST) return guest;
    return withQueueLock(async () => {
      const { guestId: known } = await readMetadata();
      firstGuestId = known || `guest-${clock.now()}-${Math.random().toString(36).slice(2, 10)}`;
      if (!known) await changeMetadata({ guestId: firstGuestId });
      return firstGuestId;
    });
  },

  /** For whoever can't wait; absent until it has been asked for. */
  knownGuestId: () => (guestAtDevice() === FIRST_GUEST ? firstGuestId : guestAtDevice()),

  /** Those whose work is this account's: what one of them did late is found under the guest's id. */
  async guestsOf(userId: string) {
    const { heirs } = await readHeirs();
    const all: Heirs = { [FIRST_GUEST]: userId, ...heirs }; // An earlier version of the app has not said whose the first one's is.
    const guests = Object.keys(all).filter((guest) => all[guest] === userId);
    return Promise.all(guests.map((guest) => firebaseSyncStorage.getGuestId(guest)));
  },

  /** Oldest first; of everybody when no owner is given. A read that fails is no empty queue: it rejects. */
  async readQueue(owner?: SyncOwner, collection?: string): Promise<SyncOperation[]> {
    const of = [...(owner ? [ownerKey(owner)] : []), ...(collection ? [collection] : []), ''].join('::');
    const entries = await appStorage.entries(queueKey(of));
    return entries
      .map(([, text]) => parse<SyncOperation>(text))
      .filter((operation) => operation !== undefined)
      .sort(byText(({ createdAt }) => createdAt));
  },

  /** One write for all. A change takes the place of the one that waits for the same document; a document that is written once keeps its first. */
  enqueue: (operations: readonly SyncOperation[], alongside: Pairs = []) =>
    exchange(async () => {
      const next = new Map<string, SyncOperation>();
      const replacements: Replacement[] = alongside.map(([key, after]) => ({ key, after }));
      for (const operation of operations) {
        const before = await appStorage.getItem(queueKey(operation.id));
        const waiting = next.get(operation.id) ?? parse<SyncOperation>(before);
        if (waiting && operation.policy === 'create_immutable') continue;
        const { createdAt, attempts } = waiting ?? operation;
        next.set(operation.id, { ...operation, createdAt, attempts });
        replacements.push({ key: queueKey(operation.id), before, after: JSON.stringify(next.get(operation.id)) });
      }
      return replacements;
    }),

  /** Takes out what the cloud has. What was changed meanwhile stays: it is newer than what was sent. */
  applyFlushResults: (sent: readonly SentOperation[]) =>
    exchange(async () => {
      const replacements: Replacement[] = [];
      const copies = new Map<string, Copies>();
      for (const { operation, error } of sent) {
        const key = queueKey(operation.id);
        const before = await appStorage.getItem(key);
        const waiting = parse<SyncOperation>(before);
        if (error !== undefined && waiting) {
          const failed = { ...waiting, attempts: waiting.attempts + 1, lastError: error };
          replacements.push({ key, before, after: JSON.stringify(failed) });
        }
        if (error !== undefined) continue;
        if (waiting?.change === operation.change) replacements.push({ key, before, after: null });
        const { collection, documentId, owner, policy, payload } = operation;
        const definition = collectionNamed(collection);
        if (!definition || definition.isKeptInStores || policy === 'merge_progress') continue;
        const name = cloudName(definition, documentId, ownerId(owner));
        const at = copiesKey(collection, owner);
        const known = copies.get(at) ?? parse<Copies>(await appStorage.getItem(at)) ?? {};
        copies.set(at, known);
        if (policy === 'delete') delete known[name];
        else known[name] = mergeDocuments(definition, known[name], payload);
      }
      for (const [key, documents] of copies) replacements.push({ key, after: JSON.stringify(documents) });
      return replacements;
    }),

  /** The cloud's documents of one collection as they were last read or sent, by id. */
  getCopies: async (collection: string, owner: CacheOwner): Promise<Copies> =>
    parse(await appStorage.getItem(copiesKey(collection, owner))) ?? {},

  /** Writes only what differs. */
  changeCopies: (collection: string, owner: CacheOwner, change: (copies: Copies) => Copies) =>
    withQueueLock(async () => {
      const key = copiesKey(collection, owner);
      const before = await appStorage.getItem(key);
      const after = JSON.stringify(change(parse<Copies>(before) ?? {}));
      if (after !== before) await appStorage.setItem(key, after);
    }),

  /** Gives an account what waits of its guests; returns how many changes there were. */
  async migrateGuest(userId: string) {
    const guests = await firebaseSyncStorage.guestsOf(userId);
    let count = 0;
    await exchange(async () => {
      const moves = await movesToAccount(userId, guests);
      count = moves.filter(({ after }) => after === null).length;
      return moves;
    });
    return count;
  },

  /** The same in a write of somebody else's, which takes these changes along. */
  async joinTakeOver(userId: string, guest: string, write: (pairs: Pairs) => Promise<void>) {
    const guestId = await firebaseSyncStorage.getGuestId(guest);
    await withQueueLock(async () =>
      write((await movesToAccount(userId, [guestId])).map(({ key, after }) => [key, after])),
    );
  },

  setLastSyncedAt: (lastSyncedAt: string) => withQueueLock(() => changeMetadata({ lastSyncedAt })),
  getLastSyncedAt: async () => (await readMetadata()).lastSyncedAt,
};

async function movesToAccount(userId: string, guestIds: readonly string[]): Promise<Replacement[]> {
  const waitingOf = (owner: SyncOwner) => appStorage.entries(queueKey(`${ownerKey(owner)}::`));
  const guests = (await Promise.all(guestIds.map((guestId) => waitingOf({ kind: 'guest', guestId })))).flat();
  if (guests.length === 0) return [];
  const texts = new Map(await waitingOf({ kind: 'user', userId }));
  return guests.flatMap(([key, before]) => {
    const leaves: Replacement = { key, before, after: null };
    const operation = parse<SyncOperation>(before);
    if (!operation || collectionNamed(operation.collection)?.staysWithGuest?.(operation.payload)) return [leaves];
    const moved = ownedBy(userId, ownerId(operation.owner), operation);
    const at = queueKey(moved.id);
    const text = texts.get(at) ?? null;
    const waiting = parse<SyncOperation>(text);
    if (waiting && !isNewer(moved, waiting)) return [leaves];
    return [leaves, { key: at, before: text, after: JSON.stringify(moved) }];
  });
}

/** Ids that name the guest name the account from now on. */
function ownedBy(userId: string, guestId: string, operation: SyncOperation): SyncOperation {
  const { collection, payload, policy } = operation;
  const owner: SyncOwner = { kind: 'user', userId };
  const documentId = operation.documentId.startsWith(guestId)
    ? userId + operation.documentId.slice(guestId.length)
    : operation.documentId;
  const isAdded = policy === 'merge_progress';
  // A guest may come back to the same device and account later: what they did then is added too.
  const migrationId = `guest-${guestId}-to-${userId}-${payload.revision}`;
  const place = operationKey(collection, documentId, owner);
  return {
    ...operation,
    id: isAdded ? `${place}::${migrationId}` : place,
    documentId,
    owner,
    payload: { ...payload, userId, ...(payload.id === operation.documentId ? { id: documentId } : undefined) },
    migrationId,
    attempts: 0,
    lastError: undefined,
  };
}

const isNewer = (moved: SyncOperation, waiting: SyncOperation) =>
  moved.policy !== 'create_immutable' && Number(moved.payload.revision) >= Number(waiting.payload.revision);

// What the guest has waiting becomes the account's in the same write as what the guest has studied.
joinTakeOver(firebaseSyncStorage.joinTakeOver);
