import { clock } from '#/core/clock';
import { byText } from '#/core/order';
import { storageKeys } from '#/core/storageKeys';
import { telemetryService } from '#/core/telemetryService';
import { appStorage } from '#/platform/appStorage';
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

/** Whoever reads the queue in order to change it holds this lock: tabs share one queue. */
export const withQueueLock = <T>(work: () => Promise<T>) => withLock('quillora-sync-queue', work);

function parse<T>(text: string | null): T | undefined {
  if (text === null) return undefined;
  try {
    return JSON.parse(text);
  } catch (error) {
    telemetryService.recordError(error); // The next write takes its place.
    return undefined;
  }
}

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
  getGuestId: () =>
    withQueueLock(async () => {
      const { guestId } = await readMetadata();
      if (guestId) return guestId;
      const made = `guest-${clock.now()}-${Math.random().toString(36).slice(2, 10)}`;
      await changeMetadata({ guestId: made });
      return made;
    }),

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
    withQueueLock(async () => {
      const next = new Map<string, SyncOperation>();
      for (const operation of operations) {
        const waiting =
          next.get(operation.id) ?? parse<SyncOperation>(await appStorage.getItem(queueKey(operation.id)));
        if (waiting && operation.policy === 'create_immutable') continue;
        const { createdAt, attempts } = waiting ?? operation;
        next.set(operation.id, { ...operation, createdAt, attempts });
      }
      const queued: Pairs = [...next].map(([id, one]) => [queueKey(id), JSON.stringify(one)]);
      const pairs = [...queued, ...alongside];
      if (pairs.length > 0) await appStorage.multiSet(pairs);
    }),

  /** Takes out what the cloud has. What was changed meanwhile stays: it is newer than what was sent. */
  applyFlushResults: (sent: readonly SentOperation[]) =>
    withQueueLock(async () => {
      const pairs: Pairs = [];
      const copies = new Map<string, Copies>();
      for (const { operation, error } of sent) {
        const key = queueKey(operation.id);
        const waiting = parse<SyncOperation>(await appStorage.getItem(key));
        if (error !== undefined && waiting)
          pairs.push([key, JSON.stringify({ ...waiting, attempts: waiting.attempts + 1, lastError: error })]);
        if (error !== undefined) continue;
        if (waiting?.change === operation.change) pairs.push([key, null]);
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
      for (const [at, documents] of copies) pairs.push([at, JSON.stringify(documents)]);
      if (pairs.length > 0) await appStorage.multiSet(pairs);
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

  /** Gives a guest's waiting changes to an account, in the one write that `write` makes; returns how many there were. */
  migrateGuest: (
    guestId: string,
    userId: string,
    write: (pairs: Pairs) => Promise<void> = async (pairs) => {
      if (pairs.length > 0) await appStorage.multiSet(pairs);
    },
  ) =>
    withQueueLock(async () => {
      const guests = await firebaseSyncStorage.readQueue({ kind: 'guest', guestId });
      const pairs: Pairs = guests.map(({ id }) => [queueKey(id), null]);
      for (const operation of guests) {
        const moved = ownedBy(userId, guestId, operation);
        const waiting = parse<SyncOperation>(await appStorage.getItem(queueKey(moved.id)));
        if (waiting && !isNewer(moved, waiting)) continue;
        pairs.push([queueKey(moved.id), JSON.stringify(moved)]);
      }
      await write(pairs);
      return guests.length;
    }),

  setLastSyncedAt: (lastSyncedAt: string) => withQueueLock(() => changeMetadata({ lastSyncedAt })),
  getLastSyncedAt: async () => (await readMetadata()).lastSyncedAt,
};

/** Ids that name the guest name the account from now on. */
function ownedBy(userId: string, guestId: string, operation: SyncOperation): SyncOperation {
  const { collection, payload, policy } = operation;
  const owner: SyncOwner = { kind: 'user', userId };
  const documentId = operation.documentId.startsWith(guestId)
    ? userId + operation.documentId.slice(guestId.length)
    : operation.documentId;
  const isAdded = policy === 'latest_wins' && collectionNamed(collection)?.addGuest !== undefined;
  // A guest may come back to the same device and account later: what they did then is added too.
  const migrationId = `guest-${guestId}-to-${userId}-${payload.revision}`;
  const place = operationKey(collection, documentId, owner);
  return {
    ...operation,
    id: isAdded ? `${place}::${migrationId}` : place,
    documentId,
    owner,
    payload: { ...payload, userId, ...(payload.id === operation.documentId ? { id: documentId } : undefined) },
    policy: isAdded ? 'merge_progress' : policy,
    migrationId,
    attempts: 0,
    lastError: undefined,
  };
}

const isNewer = (moved: SyncOperation, waiting: SyncOperation) =>
  moved.policy !== 'create_immutable' && Number(moved.payload.revision) >= Number(waiting.payload.revision);
