import { z } from 'zod';
import { clock, timeOfChange } from '#/core/clock';
import { latestBy } from '#/core/order';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import type { SyncRequest } from '#/sync/offlineSyncEngine';
import { baseDocumentSchema, type Document, metadata, type SyncPolicy } from '#/sync/syncRecords';
import { timestamp } from './fieldSchemas';
import {
  type CloudRecord,
  isLater,
  isRemoval,
  isSameCopy,
  type Joining,
  join,
  type Records,
  type StoredRecord,
  wishFor,
} from './versionedRecords';

/** One kind of the student's records: how it is checked, joined and kept. */
export interface RecordKind<Value> extends Joining<Value> {
  storageKey: string;
  /** In the cloud, under the student's own document. */
  collection: string;
  schema: z.ZodType<Value>;
  updatedAt: (value: Value) => string;
  policy?: SyncPolicy;
  /**
   * For long histories: adding to them takes the same time at any length, and only new records are read from the cloud.
   */
  onlyGrows?: boolean;
  /** Gives a guest's record to an account. */
  ownedBy?: (value: Value, userId: string) => Value;
  /** Removes duplicates after two lists were joined: one record in place of several that mean the same. */
  unite?: (records: Records<Value>, before: Records<Value>) => Records<Value>;
}

export interface CloudNews<Value> {
  /** By id. */
  records: Map<string, CloudRecord<Value>>;
  /** The ids of those that only a later version of the app can read. */
  leftOut: string[];
  /** Where the next read continues. */
  cursor?: string;
  isComplete: boolean;
}

const revisionShape = { version: z.int().min(1), updatedAt: timestamp };
const documentSchema = <Value>(value: z.ZodType<Value>) =>
  baseDocumentSchema
    .extend({
      ...revisionShape,
      value: value.nullable(),
      history: z.array(z.object({ ...revisionShape, value: z.unknown() })).default([]),
      wantedAgainAt: timestamp.optional(),
    })
    .loose();

/** The cloud's side of one kind of records: each is a document with its version. */
export class FirebaseVersionedEntityRepository<Value extends { id: string }> {
  private readonly schema;
  private readonly repository;

  constructor(private readonly kind: RecordKind<Value>) {
    this.schema = documentSchema(kind.schema);
    this.repository = new OfflineFirebaseRepository({
      collection: kind.collection,
      location: 'user_subcollection',
      isKeptInStores: true,
      join: (stored, incoming) => this.join(stored, incoming),
      policy: kind.policy,
      schema: this.schema,
    });
  }

  /** All records of the signed-in account, or those since the cursor. Rejects if the cloud doesn't answer. */
  async read(cursor?: string): Promise<CloudNews<Value>> {
    const { values, ...read } = await this.repository.listSince(cursor);
    return { ...read, records: new Map(values.map((document) => [document.id, this.recordOf(document)])) };
  }

  changeFor(record: StoredRecord<Value>): SyncRequest {
    return this.requestFor(record.value.id, record);
  }

  removalOf(record: StoredRecord<Value>): SyncRequest {
    const { id } = record.value;
    const { version, updatedAt } = latestBy([record, wishFor(record, this.kind)], (one) => one.updatedAt) ?? record;
    const time = timeOfChange(updatedAt, clock.nowIso());
    // An immutable record can't be replaced by a removal: its document is deleted.
    if (this.kind.policy !== 'create_immutable')
      return this.requestFor(id, { value: null, version: version + 1, updatedAt: time });
    const payload = { id, deleted: true, ...metadata(time) };
    return { collection: this.kind.collection, documentId: id, payload, policy: 'delete' };
  }

  private requestFor(id: string, record: CloudRecord<Value>): SyncRequest {
    const { collection, policy } = this.kind;
    return { collection, documentId: id, payload: { id, ...fieldsOf(record) }, policy };
  }

  private recordOf(document: z.infer<typeof this.schema>): CloudRecord<Value> {
    const { value, version, updatedAt, history, wantedAgainAt } = document;
    if (value === null) return { value, version, updatedAt };
    const earlier = this.kind.keepsHistory ? (history as StoredRecord<Value>['history']) : [];
    return { value, version, updatedAt, history: earlier, inCloud: true, ...(wantedAgainAt && { wantedAgainAt }) };
  }

  /** Two devices may have changed the record since they last synchronised. */
  private join(stored: Document, incoming: Document): Document {
    const [theirs, ours] = [stored, incoming].map((document) => this.schema.safeParse(document).data);
    if (!theirs || !ours) return stored;
    const [there, here] = [this.recordOf(theirs), this.recordOf(ours)];
    if (isRemoval(here)) return isLater(here, wishFor(there, this.kind)) ? incoming : stored;
    if (isRemoval(there)) return isLater(there, wishFor(here, this.kind)) ? stored : incoming;
    const joined = join(here, there, this.kind);
    return isSameCopy(joined, there) ? stored : { ...stored, ...incoming, ...fieldsOf(joined) };
  }
}

const fieldsOf = <Value>(record: CloudRecord<Value>) => ({
  value: record.value,
  version: record.version,
  updatedAt: record.updatedAt,
  history: isRemoval(record) ? [] : record.history,
  ...(!isRemoval(record) && record.wantedAgainAt ? { wantedAgainAt: record.wantedAgainAt } : {}),
  ...metadata(record.updatedAt),
  // A record joined from two copies keeps the time of one of them: the version makes it newer.
  revision: Date.parse(record.updatedAt) + record.version,
});
