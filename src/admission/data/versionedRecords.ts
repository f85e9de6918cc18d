import { byText } from '#/core/order';

/** A record with what tells its newer copies from older ones. */
export interface VersionedRecord<Value> {
  value: Value;
  /** Counts the record's changes, from 1. */
  version: number;
  updatedAt: string;
}

export interface StoredRecord<Value> extends VersionedRecord<Value> {
  /** Replaced revisions, newest first, where a kind of records keeps them. */
  history: VersionedRecord<Value>[];
  /** The account's cloud has this revision, or it waits to be sent there. */
  inCloud?: true;
}

/** By id. */
export type Records<Value> = Readonly<Record<string, StoredRecord<Value>>>;

/** What the cloud keeps of a record that was removed: devices that were away learn when. */
export interface Removal {
  value: null;
  version: number;
  updatedAt: string;
}
export type CloudRecord<Value> = StoredRecord<Value> | Removal;
export const isRemoval = (record: CloudRecord<unknown>): record is Removal => record.value === null;

export const MOST_REVISIONS = 50;

type Revision = Omit<VersionedRecord<unknown>, 'value'>;
const instantOf = ({ updatedAt }: Revision) => Date.parse(updatedAt);

export const isSameRevision = (a: Revision, b: Revision) => a.version === b.version && instantOf(a) === instantOf(b);

export const isSameCopy = <Value>(a: StoredRecord<Value>, b: StoredRecord<Value>) =>
  isSameRevision(a, b) && a.history.length === b.history.length && isSameContent(a.value, b.value);

const revisionOf = <Value>({ value, version, updatedAt }: VersionedRecord<Value>): VersionedRecord<Value> => ({
  value,
  version,
  updatedAt,
});

/** The next revision of a record that is changed here; `stored` itself where nothing changes. */
export function revise<Value>(
  stored: StoredRecord<Value> | undefined,
  value: Value,
  updatedAt: string,
  keepsHistory: boolean,
): StoredRecord<Value> {
  if (!stored) return { value, version: 1, updatedAt, history: [] };
  const isOutdated = Date.parse(updatedAt) < instantOf(stored);
  if (isOutdated || isSameContent(value, stored.value)) return stored;
  const history = keepsHistory ? [revisionOf(stored), ...stored.history].slice(0, MOST_REVISIONS) : [];
  return { value, version: stored.version + 1, updatedAt, history };
}

export interface Joining<Value> {
  keepsHistory?: boolean;
  /** Puts what belongs there of the value that lost into the one that won; gives the winner itself when nothing does. */
  blend?: (winner: Value, loser: Value, isConflict: boolean) => Value;
  /** The last change that says that the student wants the record; without it, every change does. */
  wantedAt?: (value: Value) => string;
}

/** What a removal has to be later than. */
export const wishFor = <Value>(record: CloudRecord<Value>, { wantedAt }: Joining<Value>): Revision =>
  isRemoval(record) || !wantedAt ? record : { version: record.version, updatedAt: wantedAt(record.value) };

/**
 * One record out of two copies that were changed apart: the later one, or something newer than both where it isn't
 * simply the newer of the two. Every device that joins them gets the same.
 */
export function join<Value>(
  a: StoredRecord<Value>,
  b: StoredRecord<Value>,
  { keepsHistory = false, blend = (winner) => winner }: Joining<Value> = {},
): StoredRecord<Value> {
  const [winner, loser] = comesAfter(a, b) ? [a, b] : [b, a];
  const value = blend(winner.value, loser.value, winner.version <= loser.version);
  const history = keepsHistory ? joinHistories(winner, loser) : winner.history;
  const isNewer = value === winner.value && history.length === winner.history.length && winner.version >= loser.version;
  if (isNewer) return winner;
  return { value, version: Math.max(winner.version, loser.version) + 1, updatedAt: winner.updatedAt, history };
}

function comesAfter<Value>(a: VersionedRecord<Value>, b: VersionedRecord<Value>) {
  if (isSameRevision(a, b)) return isSameContent(a.value, b.value) || textOf(a.value) > textOf(b.value);
  return isLater(a, b);
}

export const isLater = (a: Revision, b: Revision) => (instantOf(a) - instantOf(b) || a.version - b.version) > 0;

/** The order of fields says nothing: the cloud gives them back in another one. */
export function isSameContent(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b || Array.isArray(a) !== Array.isArray(b)) return false;
  const [one, other] = [a, b] as Record<string, unknown>[];
  return Object.keys({ ...one, ...other }).every((name) => isSameContent(one?.[name], other?.[name]));
}

/** The same for the same content. */
const textOf = (value: unknown) =>
  JSON.stringify(value, (_name, part) =>
    part && typeof part === 'object' && !Array.isArray(part)
      ? Object.fromEntries(Object.entries(part).sort(byText(([name]) => name)))
      : part,
  );

const newestFirst = (a: VersionedRecord<unknown>, b: VersionedRecord<unknown>) =>
  b.version - a.version || instantOf(b) - instantOf(a);

/** A change is known by its time: joining gives it another version. */
function joinHistories<Value>(winner: StoredRecord<Value>, loser: StoredRecord<Value>) {
  const changes = new Map<string, VersionedRecord<Value>>();
  for (const change of [...winner.history, revisionOf(loser), ...loser.history])
    if (change.updatedAt !== winner.updatedAt && !changes.has(change.updatedAt)) changes.set(change.updatedAt, change);
  return [...changes.values()].sort(newestFirst).slice(0, MOST_REVISIONS);
}
