import { z } from 'zod';
import { clock } from '#/core/clock';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import type { SyncRequest } from '#/sync/offlineSyncEngine';
import { baseDocumentSchema, type Document, metadata, type SyncPolicy } from '#/sync/syncRecords';
import { timestamp } from './fieldSchemas';
import type { Records } from './reconcile';
import { type Joining, join, type StoredRecord } from './versionedRecords';

/** One kind of the student's records: how it is checked, joined and kept. */
export interface RecordKind<Value> extends Joining<Value> {
  storageKey: string;
  /** In the cloud, under the student's own document. */
  collection: string;
  schema: z.ZodType<Value>;
  updatedAt: (value: Value) => string;
  policy?: SyncPolicy;
  /** What a guest has made, as the account's own. */
  ownedBy?: (value: Value, userId: string) => Value;
  /** One record in place of several that mean the same. */
  unite?: (records: Records<Value>) => Records<Value>;
}

const revisionSchema = z.object({ value: z.unknown(), version: z.int().min(1), updatedAt: timestamp });
const versionedEntityDocumentSchema = baseDocumentSchema
  .extend({ ...revisionSchema.shape, history: z.array(revisionSchema).default([]) })
  .loose();
export type VersionedEntityDocument = z.infer<typeof versionedEntityDocumentSchema>;

export interface CloudRecords<Value> {
  /** By id. Null stands for one that this version of the app can't read: a newer one has written it. */
  records: Map<string, StoredRecord<Value> | null>;
  /** From where the next reading goes on. */
  cursor?: string;
}

/** The cloud's side of one kind of records: each is a document with its version. */
export class FirebaseVersionedEntityRepository<Value extends { id: string }> {
  private readonly repository: OfflineFirebaseRepository<VersionedEntityDocument>;

  constructor(private readonly kind: RecordKind<Value>) {
    this.repository = new OfflineFirebaseRepository({
      collection: kind.collection,
      location: 'user_subcollection',
      isKeptInStores: true,
      merge: (stored, incoming) => this.merge(stored, incoming),
      policy: kind.policy,
      schema: versionedEntityDocumentSchema,
    });
  }

  /** All records of the signed-in account, or those that came since the cursor. Rejects when the cloud doesn't answer. */
  async read(cursor?: string): Promise<CloudRecords<Value>> {
    const read = await this.repository.listSince(cursor);
    return {
      records: new Map(read.values.map((document) => [document.id, this.recordOf(document)])),
      cursor: read.cursor,
    };
  }

  changeFor(record: StoredRecord<Value>): SyncRequest {
    const { collection, policy } = this.kind;
    const { id } = record.value;
    return { collection, documentId: id, payload: { id, ...fieldsOf(record) }, policy };
  }

  removalOf(id: string): SyncRequest {
    const payload = { id, deleted: true, ...metadata(clock.nowIso()) };
    return { collection: this.kind.collection, documentId: id, payload, policy: 'delete' };
  }

  private recordOf(document: Document): StoredRecord<Value> | null {
    const { schema, keepsHistory } = this.kind;
    const value = schema.safeParse(document.value);
    const entity = versionedEntityDocumentSchema.safeParse(document);
    if (!value.success || !entity.success) return null;
    const { version, updatedAt } = entity.data;
    const history = entity.data.history.flatMap((revision) => {
      const earlier = schema.safeParse(revision.value);
      return earlier.success ? [{ ...revision, value: earlier.data }] : [];
    });
    return { value: value.data, version, updatedAt, history: keepsHistory ? history : [], inCloud: true };
  }

  /** Two devices may have changed the record since they last heard of each other. */
  private merge(stored: Document, incoming: Document): Document {
    const [theirs, ours] = [this.recordOf(stored), this.recordOf(incoming)];
    if (!theirs || !ours) return { ...stored, ...incoming };
    return { ...stored, ...incoming, ...fieldsOf(join(ours, theirs, this.kind)) };
  }
}

const fieldsOf = <Value>({ value, version, updatedAt, history }: StoredRecord<Value>) => ({
  value,
  version,
  updatedAt,
  history,
  ...metadata(updatedAt),
  // What two copies were joined to has the time of one of them, and is newer.
  revision: Date.parse(updatedAt) + version,
});
