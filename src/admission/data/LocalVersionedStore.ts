import { memoize } from '#/core/memoize';
import { savedByNewerApp } from '#/core/refusal';
import { appStorage } from '#/platform/appStorage';
import { withLock } from '#/platform/lock';
import { offlineSyncEngine, type SyncRequest } from '#/sync/offlineSyncEngine';
import { firebaseSyncStorage } from '#/sync/syncStorage';
import { type AdmissionScope, accountOf, admissionUserScope, currentAdmissionScope } from './admissionScope';
import {
  type CloudNews,
  FirebaseVersionedEntityRepository,
  type RecordKind,
} from './FirebaseVersionedEntityRepository';
import { withLaterFields } from './laterFields';
import { parseRecord } from './parseRecord';
import { reconcile, takeOver } from './reconcile';
import { tellOfChange } from './recordChanges';
import { type CloudMark, type Owned, oneText, oneTextEach, type Shelf } from './recordShelf';
import { isSameContent, type Records, revise, type VersionedRecord } from './versionedRecords';

/** What is stored of a value, given the records that are there. Refuses it with an error that the student reads. */
export type Admit<Value> = (value: Value, records: Records<Value>) => Value;

/** From so many records on, only what is new in the cloud is read. */
const MANY = 250;

/**
 * One kind of the student's records on the device, apart for everybody who uses it. What an account changes is queued
 * for the cloud in the same write. Records are shared by all who read them: nobody changes one.
 */
export class LocalVersionedStore<Value extends { id: string }> {
  private readonly cloud: FirebaseVersionedEntityRepository<Value>;
  private readonly shelf: Shelf<Value>;
  private readonly readable = memoize(({ value, version, updatedAt }: VersionedRecord<Value>) => {
    const valid = this.kind.schema.safeParse(value);
    return valid.success && version >= 1 ? [{ value: valid.data, version, updatedAt }] : [];
  });

  constructor(private readonly kind: RecordKind<Value>) {
    this.cloud = new FirebaseVersionedEntityRepository(kind);
    this.shelf = (kind.onlyGrows ? oneTextEach : oneText)<Value>(kind.storageKey);
  }

  async list(scope?: AdmissionScope) {
    return (await this.listVersioned(scope)).map(({ value }) => value);
  }

  async get(id: string, scope?: AdmissionScope) {
    return (await this.getVersioned(id, scope))?.value ?? null;
  }

  /** Newest first. */
  async listVersioned(scope?: AdmissionScope) {
    return this.readableOf(Object.values(await this.recordsOf(scope)).sort(newestFirst));
  }

  /** The newest of those that are wanted. */
  async listRecent(limit: number, isWanted: (value: Value) => boolean = () => true, scope?: AdmissionScope) {
    const wanted = Object.values(await this.recordsOf(scope)).filter(({ value }) => isWanted(value));
    return this.readableOf(wanted.sort(newestFirst).slice(0, Math.max(0, limit))).map(({ value }) => value);
  }

  async getVersioned(id: string, scope?: AdmissionScope) {
    const stored = (await this.recordsOf(scope))[id];
    return (stored && this.readableOf([stored])[0]) ?? null;
  }

  /** The record and its earlier revisions, newest first. */
  async history(id: string, scope?: AdmissionScope) {
    const stored = (await this.recordsOf(scope))[id];
    return stored ? this.readableOf([stored, ...stored.history]) : [];
  }

  async save(value: Value, admit?: Admit<Value>) {
    const [saved = value] = await this.saveAll([value], admit);
    return saved;
  }

  /** One write for all. Gives what the device then holds: a value that is older than the stored one changes nothing. */
  async saveAll(values: readonly Value[], admit: Admit<Value> = (value) => value): Promise<Value[]> {
    const { schema, updatedAt, keepsHistory = false } = this.kind;
    const valid = values.map((value) => parseRecord(schema, value));
    const saved = await this.change((records) => {
      const next = { ...records };
      for (const given of valid) {
        const stored = next[given.id];
        const value = withLaterFields(schema, stored?.value, admit(given, next));
        next[given.id] = revise(stored, value, updatedAt(value), keepsHistory);
      }
      return next;
    });
    return valid.map((value) => saved[value.id]?.value ?? value);
  }

  async remove(id: string) {
    await this.change(({ [id]: _removed, ...others }) => others);
  }

  async clear() {
    await this.change(() => ({}));
  }

  /** What a guest of the device has made becomes the account's. */
  async takeOver(userId: string, guest: AdmissionScope, isWanted: () => boolean) {
    const { ownedBy = (value: Value) => value } = this.kind;
    const scope = admissionUserScope(userId);
    await this.write(scope, (document) => {
      const { [guest]: guests = {}, ...owners } = document.owners;
      if (!isWanted()) return document;
      const account = owners[scope] ?? {};
      const entries = Object.entries(guests);
      // What only a later version of the app can join waits for it.
      const waiting = entries.filter(([id, made]) => {
        const known = account[id];
        return known && ![known, made].every(this.isReadable);
      });
      const made = entries
        .filter((entry) => !waiting.includes(entry))
        .map(([, record]) => ({ ...record, value: ownedBy(record.value, userId) }));
      if (made.length === 0) return document;
      const records = this.united(takeOver(account, made, this.kind));
      const left = waiting.length > 0 ? { [guest]: Object.fromEntries(waiting) } : {};
      return { ...document, owners: { ...owners, ...left, [scope]: records } };
    });
  }

  /**
   * Brings the device and an account's cloud together. Rejects when the cloud doesn't answer; does nothing more once it
   * isn't wanted.
   */
  async synchronise(userId: string, isWanted: () => boolean) {
    const scope = admissionUserScope(userId);
    const known = await this.shelf.read();
    const before = known.owners[scope] ?? {};
    const queue = await firebaseSyncStorage.readQueue({ kind: 'user', userId }, this.kind.collection);
    const waiting = new Map(queue.map(({ documentId, payload }) => [documentId, String(payload.clientUpdatedAt)]));

    const reached = known.cloud?.[scope]?.cursor;
    let isWhole = reached === undefined;
    if (!isWanted()) return;
    let news = await this.cloud.read(reached);
    if (!isWhole && news.records.size === 0 && isWanted()) {
      isWhole = true; // Even the last known record is gone: more may be missing.
      news = await this.cloud.read();
    }
    if (!isWanted()) return;

    let gone: ReadonlySet<string> = new Set();
    await this.write(
      scope,
      (document) => {
        const device = document.owners[scope] ?? {};
        const { isReadable } = this;
        const reading = { ...news, isWhole: isWhole && news.isComplete, before, waiting, isReadable };
        const reconciled = reconcile(device, reading, this.kind);
        gone = reconciled.gone;
        const isSame = isSameContent(device, reconciled.records);
        const records = isSame ? device : this.united(reconciled.records);
        const mark = markOf(news, isWhole ? undefined : document.cloud?.[scope], Object.keys(records).length >= MANY);
        return {
          ...document,
          owners: { ...document.owners, [scope]: records },
          cloud: { ...document.cloud, [scope]: mark },
        };
      },
      (id) => gone.has(id),
    );
  }

  private isReadable = (record: VersionedRecord<Value>) => this.readable(record).length > 0;

  private united(records: Records<Value>): Records<Value> {
    const { unite } = this.kind;
    if (!unite) return records;
    const readable = Object.entries(records).filter(([, record]) => this.isReadable(record));
    const others = Object.entries(records).filter(([, record]) => !this.isReadable(record));
    return { ...Object.fromEntries(others), ...unite(Object.fromEntries(readable)) };
  }

  private async recordsOf(scope?: AdmissionScope): Promise<Records<Value>> {
    const owner = scope ?? (await currentAdmissionScope());
    return (await this.shelf.read()).owners[owner] ?? {};
  }

  private readableOf = (stored: readonly VersionedRecord<Value>[]) => stored.flatMap(this.readable);

  /** Changes the records of whoever is at the device. What only a later version of the app can read stays as it is. */
  private async change(edit: (records: Records<Value>) => Records<Value>): Promise<Records<Value>> {
    const scope = await currentAdmissionScope();
    let records: Records<Value> = {};
    await this.write(scope, (document) => {
      const before = document.owners[scope] ?? {};
      const leftOut = document.cloud?.[scope]?.leftOut ?? [];
      records = edit(before);
      for (const id of Object.keys({ ...before, ...records })) {
        const stored = before[id];
        if (records[id] === stored) continue;
        if (leftOut.includes(id) || (stored && !this.isReadable(stored))) throw savedByNewerApp();
      }
      return { ...document, owners: { ...document.owners, [scope]: records } };
    });
    return records;
  }

  /** Writes what an edit changes, and in the same breath what the cloud has to hear of it. */
  private write(
    scope: AdmissionScope,
    edit: (document: Owned<Value>) => Owned<Value>,
    isGone?: (id: string) => boolean,
  ): Promise<void> {
    const { storageKey } = this.kind;
    return withLock(storageKey, async () => {
      const before = await this.shelf.read();
      let document = edit(before);
      if (isSameContent(before, document)) return;

      const userId = accountOf(scope);
      const mark = document.cloud?.[scope];
      let requests: SyncRequest[] = [];
      if (userId !== undefined && mark) {
        const isLeftAlone = (id: string) => isGone?.(id) || mark.leftOut?.includes(id) || false;
        const handedOver = this.handOver(before.owners[scope] ?? {}, document.owners[scope] ?? {}, isLeftAlone);
        document = { ...document, owners: { ...document.owners, [scope]: handedOver.records } };
        requests = handedOver.requests;
      }
      const { pairs, keep } = await this.shelf.changesFor(document);
      if (userId !== undefined && requests.length > 0)
        await offlineSyncEngine.enqueue(requests, { kind: 'user', userId }, pairs);
      else await appStorage.multiSet(pairs);
      keep();
      tellOfChange(storageKey);
    });
  }

  /** What the cloud has to hear, and the records marked as known to it. */
  private handOver(
    before: Records<Value>,
    after: Records<Value>,
    isLeftAlone: (id: string) => boolean,
  ): { records: Records<Value>; requests: SyncRequest[] } {
    const unsent = Object.values(after).filter(({ inCloud, value }) => !inCloud && !isLeftAlone(value.id));
    const removed = Object.values(before).filter(
      ({ inCloud, value }) => inCloud && !after[value.id] && !isLeftAlone(value.id),
    );
    const sent = unsent.map((record) => [record.value.id, { ...record, inCloud: true }]);
    return {
      records: { ...after, ...Object.fromEntries(sent) },
      requests: [
        ...unsent.map((record) => this.cloud.changeFor(record)),
        ...removed.map((record) => this.cloud.removalOf(record)),
      ],
    };
  }
}

const newestFirst = (a: VersionedRecord<unknown>, b: VersionedRecord<unknown>) =>
  a.updatedAt < b.updatedAt ? 1 : a.updatedAt > b.updatedAt ? -1 : 0;

/** What is known of the cloud after a reading of it, whole or from where the last one ended. */
function markOf<Value>({ cursor, leftOut, records }: CloudNews<Value>, last: CloudMark | undefined, isLong: boolean) {
  const still = (last?.leftOut ?? []).filter((id) => !records.has(id));
  const all = [...new Set([...still, ...leftOut])];
  const mark: CloudMark = { ...(isLong ? { cursor } : {}), ...(all.length > 0 ? { leftOut: all } : {}) };
  return mark;
}
