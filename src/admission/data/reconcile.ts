import { isSameRevision, type Joining, join, type StoredRecord } from './versionedRecords';

/** By id. */
export type Records<Value> = Readonly<Record<string, StoredRecord<Value>>>;

interface Reading<Value> {
  /** What the cloud has said, by id; null for what this version of the app can't read. */
  cloud: ReadonlyMap<string, StoredRecord<Value> | null>;
  /** Whether that is all it has. */
  isWhole: boolean;
  /** The device's records when the reading began, and the ids of those that waited to be sent or removed. */
  before: Records<Value>;
  waiting: ReadonlySet<string>;
}

const isSameCopy = <Value>(a: StoredRecord<Value>, b: StoredRecord<Value>) =>
  isSameRevision(a, b) && a.history.length === b.history.length && JSON.stringify(a.value) === JSON.stringify(b.value);

/** A record that has to be sent. */
const unsent = <Value>({ inCloud, ...record }: StoredRecord<Value>): StoredRecord<Value> => record;

/**
 * The device's records after a reading of the cloud, and the ids of those that were removed on another device. The
 * student goes on working while the cloud is read: what was done meanwhile is newer than what it said.
 */
export function reconcile<Value>(
  device: Records<Value>,
  { cloud, isWhole, before, waiting }: Reading<Value>,
  kind: Joining<Value>,
): { records: Records<Value>; gone: ReadonlySet<string> } {
  const records = { ...device };
  for (const [id, theirs] of cloud) {
    const mine = device[id];
    if (!theirs) continue;
    if (!mine) {
      const wasRemovedHere = before[id] !== undefined || waiting.has(id);
      if (!wasRemovedHere) records[id] = theirs;
      continue;
    }
    const joined = join(mine, theirs, kind);
    if (isSameCopy(joined, theirs)) {
      if (!mine.inCloud || !isSameCopy(mine, theirs)) records[id] = theirs;
    } else if (joined !== mine || !waiting.has(id)) records[id] = unsent(joined);
  }

  const gone = new Set<string>();
  for (const [id, mine] of Object.entries(isWhole ? device : {})) {
    const earlier = before[id];
    const wasSentBefore = mine.inCloud && earlier && isSameRevision(earlier, mine) && !waiting.has(id);
    if (cloud.has(id) || !wasSentBefore) continue;
    gone.add(id);
    delete records[id];
  }
  return { records, gone };
}

/** An account's records with those that a guest has made, which still have to be sent. */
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

export function isSame<Value>(some: Records<Value>, others: Records<Value>) {
  const ids = Object.keys(some);
  return ids.length === Object.keys(others).length && ids.every((id) => some[id] === others[id]);
}
