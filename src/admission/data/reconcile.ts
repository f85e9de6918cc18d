import type { CloudNews } from './FirebaseVersionedEntityRepository';
import {
  isLater,
  isRemoval,
  isSameCopy,
  isSameRevision,
  type Joining,
  join,
  type Records,
  type StoredRecord,
  wishFor,
} from './versionedRecords';

interface Reading<Value> extends Pick<CloudNews<Value>, 'records' | 'leftOut'> {
  /** Whether all records of the cloud were read, not only new ones. */
  isWhole: boolean;
  /** Whether removals leave a trace in the cloud. A record that is missing without one was lost, and is sent again. */
  hasTraces: boolean;
  /** The device's records when the read began, and when those that waited to be sent were changed or removed. */
  before: Records<Value>;
  waiting: ReadonlyMap<string, string>;
  /** False for records that only a later version of the app can read: they aren't joined. */
  isReadable: (record: StoredRecord<Value>) => boolean;
}

/** A record that has to be sent. */
export const unsent = <Value>({ inCloud, ...record }: StoredRecord<Value>): StoredRecord<Value> => record;

/**
 * The device's records after the cloud was read, and the ids of those that another device has removed. Records that the
 * student changed during the read are newer than what it found.
 */
export function reconcile<Value>(
  device: Records<Value>,
  { records: cloud, leftOut, isWhole, hasTraces, before, waiting, isReadable }: Reading<Value>,
  kind: Joining<Value>,
): { records: Records<Value>; gone: ReadonlySet<string> } {
  const records = { ...device };
  const gone = new Set<string>();
  const remove = (id: string) => {
    gone.add(id);
    delete records[id];
  };
  for (const [id, theirs] of cloud) {
    const mine = device[id];
    if (!mine) {
      const removedAt = waiting.get(id);
      const wantedAt = Date.parse(wishFor(theirs, kind).updatedAt);
      const wasRemovedHere = before[id] !== undefined || (removedAt !== undefined && Date.parse(removedAt) >= wantedAt);
      if (!wasRemovedHere && !isRemoval(theirs)) records[id] = theirs;
      continue;
    }
    if (isRemoval(theirs)) {
      if (isLater(theirs, wishFor(mine, kind))) remove(id);
      else if (!waiting.has(id)) records[id] = unsent(mine);
      continue;
    }
    if (!isReadable(mine)) continue;
    const joined = join(mine, theirs, kind);
    if (isSameCopy(joined, theirs)) {
      if (!mine.inCloud || !isSameCopy(mine, theirs)) records[id] = theirs;
    } else if (joined !== mine || !waiting.has(id)) records[id] = unsent(joined);
  }

  for (const [id, mine] of Object.entries(isWhole ? device : {})) {
    const earlier = before[id];
    const wasSentBefore = mine.inCloud && earlier && isSameRevision(earlier, mine) && !waiting.has(id);
    if (!wasSentBefore || cloud.has(id) || leftOut.includes(id)) continue;
    if (hasTraces) records[id] = unsent(mine);
    else remove(id);
  }
  return { records, gone };
}

/** Adds a guest's records to an account's. They still have to be sent. */
export function takeOver<Value extends { id: string }>(
  account: Records<Value>,
  guests: readonly StoredRecord<Value>[],
  kind: Joining<Value>,
): Records<Value> {
  const records = { ...account };
  for (const made of guests) {
    const known = records[made.value.id];
    const joined = known ? join(known, made, kind) : made;
    if (joined !== known) records[made.value.id] = unsent(joined);
  }
  return records;
}
