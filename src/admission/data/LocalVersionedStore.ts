import { memoize } from '#/core/memoize';
import { parseRecordsByOwner, type RecordsByOwner } from '#/core/recordsByOwner';
import { setAside } from '#/core/savedState';
import { appStorage } from '#/platform/appStorage';
import { withLock } from '#/platform/lock';
import { offlineSyncEngine, type SyncRequest } from '#/sync/offlineSyncEngine';
import { firebaseSyncStorage } from '#/sync/syncStorage';
import { type AdmissionScope, accountOf, admissionUserScope, currentAdmissionScope } from './admissionScope';
import { FirebaseVersionedEntityRepository, type RecordKind } from './FirebaseVersionedEntityRepository';
import { parseRecord } from './parseRecord';
import { isSame, type Records, reconcile, takeOver } from './reconcile';
import { tellOfChange } from './recordChanges';
import { revise, type VersionedRecord } from './versionedRecords';

/**
 * An account that has no mark of the cloud has never been compared with it on this device. Until then its changes stay
 * here: they could replace what the cloud knows and the device doesn't.
 */
type Document<Value> = RecordsByOwner<Records<Value>, { cursor?: string }>;

/** Refuses a value, given the records that are there, with an error that the student reads. */
export type Check<Value> = (value: Value, records: Records<Value>) => void;

/** From so many records on, only what is new in the cloud is read. */
const MANY = 250;

/**
 * One kind of the student's records on the device, apart for everybody who uses it. What an account changes is queued
 * for the cloud in the same write. Records are shared by all who read them: nobody changes one.
 */
export class LocalVersionedStore<Value extends { id: string }> {
  private readonly cloud: FirebaseVersionedEntityRepository<Value>;
  /** Understanding a long history takes longer than reading its text. */
  private known: { text: string | null; document?: Document<Value> } = { text: null };
  private readonly readable = memoize(({ value, version, updatedAt }: VersionedRecord<Value>) => {
    const valid = this.kind.schema.safeParse(value);
    return valid.success && version >= 1 ? [{ value: valid.data, version, updatedAt }] : [];
  });

  constructor(private readonly kind: RecordKind<Value>) {
    this.cloud = new FirebaseVersionedEntityRepository(kind);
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

  async save(value: Value, check?: Check<Value>) {
    const [saved = value] = await this.saveAll([value], check);
    return saved;
  }

  /** One write for all. Gives what the device then holds: a value that is older than the stored one changes nothing. */
  async saveAll(values: readonly Value[], check?: Check<Value>): Promise<Value[]> {
    const { schema, updatedAt, keepsHistory = false } = this.kind;
    const valid = values.map((value) => parseRecord(schema, value));
    const saved = await this.change((records) => {
      const next = { ...records };
      for (const value of valid) {
        check?.(value, next);
        next[value.id] = revise(next[value.id], value, updatedAt(value), keepsHistory);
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

  /** Whether the account's records have once been compared with the cloud's own here. */
  async hasMetCloud(userId: string) {
    return (await this.read()).cloud?.[admissionUserScope(userId)] !== undefined;
  }

  /** What a guest of the device has made becomes the account's. */
  async takeOver(userId: string, guest: AdmissionScope, isWanted: () => boolean) {
    const { ownedBy = (value: Value) => value } = this.kind;
    const scope = admissionUserScope(userId);
    await this.write(scope, (document) => {
      if (!isWanted()) return document;
      const { [guest]: guests = {}, ...owners } = document.owners;
      const made = Object.values(guests).map((record) => ({ ...record, value: ownedBy(record.value, userId) }));
      const records = this.united(takeOver(owners[scope] ?? {}, made, this.kind));
      return { ...document, owners: { ...owners, [scope]: records } };
    });
  }

  /**
   * Brings the device and an account's cloud together. Rejects when the cloud doesn't answer; does nothing more once it
   * isn't wanted.
   */
  async synchronise(userId: string, isWanted: () => boolean) {
    const scope = admissionUserScope(userId);
    const known = await this.read();
    const before = known.owners[scope] ?? {};
    const queue = await firebaseSyncStorage.readQueue({ kind: 'user', userId }, this.kind.collection);
    const waiting = new Set(queue.map(({ documentId }) => documentId));

    const reached = Object.keys(before).length < MANY ? undefined : known.cloud?.[scope]?.cursor;
    let isWhole = reached === undefined;
    if (!isWanted()) return;
    let { records: cloud, cursor } = await this.cloud.read(reached);
    if (!isWhole && cloud.size === 0 && isWanted()) {
      isWhole = true; // Even the last known record is gone: more may be missing.
      ({ records: cloud, cursor } = await this.cloud.read());
    }
    if (!isWanted()) return;

    let gone: ReadonlySet<string> = new Set();
    await this.write(
      scope,
      (document) => {
        const device = document.owners[scope] ?? {};
        const reconciled = reconcile(device, { cloud, isWhole, before, waiting }, this.kind);
        gone = reconciled.gone;
        const owners = { ...document.owners, [scope]: this.united(reconciled.records) };
        return { ...document, owners, cloud: { ...document.cloud, [scope]: { cursor } } };
      },
      (id) => gone.has(id),
    );
  }

  private united = (records: Records<Value>) => this.kind.unite?.(records) ?? records;

  private async recordsOf(scope?: AdmissionScope): Promise<Records<Value>> {
    const owner = scope ?? (await currentAdmissionScope());
    return (await this.read()).owners[owner] ?? {};
  }

  /** What can't be understood is left out; it stays stored until its id is written again. */
  private readableOf = (stored: readonly VersionedRecord<Value>[]) => stored.flatMap(this.readable);

  private async read(): Promise<Document<Value>> {
    const text = await appStorage.getItem(this.kind.storageKey);
    if (text !== this.known.text) this.known = { text, document: parseRecordsByOwner(text) };
    return this.known.document ?? { schemaVersion: 1, owners: {} };
  }

  /** Changes the records of whoever is at the device. */
  private async change(edit: (records: Records<Value>) => Records<Value>): Promise<Records<Value>> {
    const scope = await currentAdmissionScope();
    let records: Records<Value> = {};
    await this.write(scope, (document) => {
      records = edit(document.owners[scope] ?? {});
      return { ...document, owners: { ...document.owners, [scope]: records } };
    });
    return records;
  }

  /** Writes what an edit changes, and in the same breath what the cloud has to hear of it. */
  private write(
    scope: AdmissionScope,
    edit: (document: Document<Value>) => Document<Value>,
    isGone?: (id: string) => boolean,
  ): Promise<void> {
    const { storageKey } = this.kind;
    return withLock(storageKey, async () => {
      const before = await this.read();
      let document = edit(before);
      if (isSameDocument(before, document)) return;
      if (this.known.text !== null && !this.known.document) await setAside(storageKey, this.known.text);

      const userId = accountOf(scope);
      let requests: SyncRequest[] = [];
      if (userId !== undefined && document.cloud?.[scope]) {
        const handedOver = this.handOver(before.owners[scope] ?? {}, document.owners[scope] ?? {}, isGone);
        document = { ...document, owners: { ...document.owners, [scope]: handedOver.records } };
        requests = handedOver.requests;
      }
      const text = JSON.stringify(document);
      if (userId !== undefined && requests.length > 0)
        await offlineSyncEngine.enqueue(requests, { kind: 'user', userId }, [[storageKey, text]]);
      else await appStorage.setItem(storageKey, text);
      this.known = { text, document };
      tellOfChange(storageKey);
    });
  }

  /** What the cloud has to hear, and the records marked as known to it. */
  private handOver(before: Records<Value>, after: Records<Value>, isGone: (id: string) => boolean = () => false) {
    const unsent = Object.values(after).filter(({ inCloud }) => !inCloud);
    const removed = Object.keys(before).filter((id) => !after[id] && before[id]?.inCloud && !isGone(id));
    const sent = unsent.map((record) => [record.value.id, { ...record, inCloud: true }]);
    return {
      records: { ...after, ...Object.fromEntries(sent) } as Records<Value>,
      requests: [
        ...unsent.map((record) => this.cloud.changeFor(record)),
        ...removed.map((id) => this.cloud.removalOf(id)),
      ],
    };
  }
}

const newestFirst = (a: VersionedRecord<unknown>, b: VersionedRecord<unknown>) =>
  a.updatedAt < b.updatedAt ? 1 : a.updatedAt > b.updatedAt ? -1 : 0;

function isSameDocument<Value>(one: Document<Value>, other: Document<Value>) {
  const scopes = new Set([...Object.keys(one.owners), ...Object.keys(other.owners)]);
  return (
    JSON.stringify(one.cloud) === JSON.stringify(other.cloud) &&
    [...scopes].every((scope) => isSame(one.owners[scope] ?? {}, other.owners[scope] ?? {}))
  );
}
