import type { z } from 'zod';
import { firebaseAuthService } from '#/account/firebaseAuthService';
import { installedAppVersion } from '#/core/buildConfig';
import { clock } from '#/core/clock';
import { latestBy } from '#/core/order';
import { withinTime } from '#/core/timeLimit';
import {
  type CloudCollection,
  cloudName,
  collectionPath,
  defineCollection,
  isReadable,
  mergeDocuments,
} from './collections';
import { firestore } from './firestore';
import { offlineSyncEngine, type SyncRequest } from './offlineSyncEngine';
import { plain } from './plain';
import { type Document, metadata, ownerId, type SyncOwner, type SyncPolicy } from './syncRecords';
import { type Copies, firebaseSyncStorage } from './syncStorage';

export interface OfflineFirebaseRepositoryOptions<T extends Document> extends CloudCollection {
  schema: z.ZodType<T>;
  policy?: SyncPolicy;
}

/** Of documents that a list gives. */
const LONGEST_LIST = 250;
/** Of documents that one request brings when all of them are asked for. */
const PAGE = 250;
/** Devices write at the same time, and one may be seen later: the last minute is read once more. */
const OVERLAP_MS = 60_000;

interface News<T> {
  values: T[];
  /** The ids of documents that this version of the app can't read. */
  leftOut: string[];
  cursor?: string;
  isComplete: boolean;
}

/** How far a list has been read. */
interface Progress {
  /** All that came to the cloud a minute before then, or earlier, is known. */
  time: number;
  /** The version of the app that had to leave something out. */
  leftOutBy?: string;
}
function progressOf(cursor = ''): Progress {
  const [time = '', leftOutBy] = cursor.split(' ');
  const isRead = leftOutBy === undefined || leftOutBy === installedAppVersion;
  return isRead ? { time: Date.parse(time) || 0, leftOutBy } : { time: 0 };
}
const cursorOf = ({ time, leftOutBy }: Progress) =>
  time === 0 ? undefined : [new Date(time).toISOString(), ...(leftOutBy === undefined ? [] : [leftOutBy])].join(' ');

/**
 * A collection of the student's: read from the cloud when it answers, else from the device; written on the device, from
 * where it goes to the cloud. What still waits to be sent is laid over all that is read.
 */
export class OfflineFirebaseRepository<T extends Document> {
  constructor(private readonly options: OfflineFirebaseRepositoryOptions<T>) {
    defineCollection(options);
  }

  async getById(id: string): Promise<T | null> {
    const { collection } = this.options;
    const owner = await offlineSyncEngine.currentOwner();
    const name = cloudName(this.options, id, ownerId(owner));
    const read = await ifAnswered(async () => {
      const { lite, place } = await this.cloud(owner);
      const snapshot = await withinTime(lite.getDoc(lite.doc(place, name)));
      return snapshot.exists() ? { [name]: plain(name, snapshot.data()) } : undefined;
    });
    if (read) await firebaseSyncStorage.changeCopies(collection, owner, (known) => ({ ...known, ...read }));
    const known = read ?? (await firebaseSyncStorage.getCopies(collection, owner));
    return this.parse((await this.overlaid(known, owner))[name]);
  }

  /** Says whether the cloud itself has answered: what the device has no copy of may well exist there. */
  async list(): Promise<{ values: T[]; source: 'cloud' | 'cache' }> {
    const { collection } = this.options;
    const owner = await offlineSyncEngine.currentOwner();
    const read = await ifAnswered(async () => {
      const { lite, place, mine } = await this.cloud(owner);
      return copiesOf(await withinTime(lite.getDocs(lite.query(place, ...mine, lite.limit(LONGEST_LIST)))));
    });
    if (read) await firebaseSyncStorage.changeCopies(collection, owner, () => read);
    const known = read ?? (await firebaseSyncStorage.getCopies(collection, owner));
    const values = this.parseAll(await this.overlaid(known, owner));
    return { values, source: read ? 'cloud' : 'cache' };
  }

  /**
   * What has reached the cloud since the last reading; without a cursor everything, page by page. Whoever takes the
   * values keeps the new cursor with them: where the connection breaks off, the next reading goes on. What this version
   * of the app can't read is left out; a later one then reads everything once. Rejects when the cloud doesn't answer at
   * all.
   */
  async listSince(cursor?: string): Promise<News<T>> {
    const before = progressOf(cursor);
    const begunAt = clock.now();
    const owner = await offlineSyncEngine.currentOwner();
    const { lite, place, mine } = await this.cloud(owner);
    const all = lite.query(place, ...mine, lite.orderBy('serverUpdatedAt'), lite.limit(PAGE));
    const since = lite.Timestamp.fromMillis(Math.max(0, before.time - OVERLAP_MS));
    const found: Copies = {};
    const valid = new Map<string, T | null>();
    const leftOut: string[] = [];
    /** Looked at as they come: a year of them at once would keep the student waiting. */
    const take = (documents: Copies) => {
      for (const [name, document] of Object.entries(documents)) {
        const value = this.parse(document);
        if (!value && document.deleted !== true) leftOut.push(String(document.id));
        else valid.set(name, value);
        found[name] = document;
      }
    };
    let page = await withinTime(lite.getDocs(lite.query(all, lite.startAt(since))));
    take(copiesOf(page));
    let isComplete = page.size < PAGE;
    while (!isComplete) {
      const next = await ifAnswered(() => withinTime(lite.getDocs(lite.query(all, lite.startAfter(page.docs.at(-1))))));
      if (!next) break;
      page = next;
      isComplete = page.size < PAGE;
      take(copiesOf(page));
    }
    const waiting = await this.overlaid(found, owner);
    for (const name of valid.keys()) if (waiting[name] !== found[name]) valid.set(name, this.parse(waiting[name]));

    const last = latestBy(Object.values(found), (document) => String(document.serverUpdatedAt))?.serverUpdatedAt;
    const newest = typeof last === 'string' ? Date.parse(last) : undefined;
    const isSettled = newest !== undefined && isComplete && begunAt > newest + OVERLAP_MS;
    const time = newest === undefined ? before.time : newest + (isSettled ? OVERLAP_MS : 0);
    return {
      values: [...valid.values()].filter((value) => value !== null),
      leftOut,
      cursor: cursorOf({ time, leftOutBy: leftOut.length > 0 ? installedAppVersion : before.leftOutBy }),
      isComplete,
    };
  }

  save = (value: T) => this.saveAll([value]);

  /** One write to the device for all. Rejects, and queues nothing, when one of them is not valid. */
  saveAll = (values: readonly T[]) => offlineSyncEngine.enqueue(this.changesFor(values));

  /** For whoever queues changes of several collections in one write. */
  changesFor(values: readonly T[]): SyncRequest[] {
    const { collection, policy, schema } = this.options;
    return values.map((value) => {
      const payload = schema.parse(value);
      return { collection, documentId: String(payload.id), payload, policy };
    });
  }

  async remove(id: string) {
    const payload = { id, deleted: true, ...metadata(clock.nowIso()) };
    const { collection } = this.options;
    await offlineSyncEngine.enqueue([{ collection, documentId: id, payload, policy: 'delete' }]);
  }

  /** Null for what has been removed and for what doesn't fit the schema. */
  parse(document: Document | undefined): T | null {
    if (!document || document.deleted === true) return null;
    return this.options.schema.safeParse(document).data ?? null;
  }

  private parseAll = (documents: Partial<Copies>) =>
    Object.values(documents)
      .map((document) => this.parse(document))
      .filter((value) => value !== null);

  private async cloud(owner: SyncOwner) {
    const userId = await firebaseAuthService.confirmedUserId();
    if (!userId || userId !== ownerId(owner)) throw new Error('Nadie ha iniciado sesión.');
    const { lite, database } = await firestore();
    const isShared = this.options.location === undefined;
    return {
      lite,
      place: lite.collection(database, collectionPath(this.options, userId)),
      mine: isShared ? [lite.where('userId', '==', userId)] : [],
    };
  }

  /** What was removed here doesn't come back, and what was changed here isn't reverted, before the cloud knows of it. */
  private async overlaid(documents: Copies, owner: SyncOwner): Promise<Copies> {
    const result = { ...documents };
    for (const { documentId, policy, payload } of await firebaseSyncStorage.readQueue(owner, this.options.collection)) {
      const name = cloudName(this.options, documentId, ownerId(owner));
      const stored = result[name];
      if (policy === 'delete') delete result[name];
      else if (stored && !isReadable(this.options, stored))
        continue; // A later version's stays as it is.
      else if (!stored || policy === 'latest_wins') result[name] = mergeDocuments(this.options, stored, payload);
    }
    return result;
  }
}

/** Without an answer the device's copies stand in: nobody is signed in, there is no network, or the cloud refuses. */
const ifAnswered = <T>(read: () => Promise<T>): Promise<T | undefined> => read().catch(() => undefined);

interface Found {
  docs: readonly { id: string; data(): Document }[];
}
const copiesOf = ({ docs }: Found): Copies =>
  Object.fromEntries(docs.map((one) => [one.id, plain(one.id, one.data())]));
