import { isOfLaterForm, parseRecordsByOwner, type RecordsByOwner } from '#/core/recordsByOwner';
import { savedByNewerApp } from '#/core/refusal';
import { setAside } from '#/core/savedState';
import { appStorage, onWrittenElsewhere } from '#/platform/appStorage';
import type { Pairs } from '#/sync/syncStorage';
import { isSameContent, type Records, type StoredRecord } from './versionedRecords';

/**
 * How the records of an account compare with the cloud's own. Without it they never have on this device, and its changes
 * stay here: they could replace what the cloud knows and the device doesn't.
 */
export interface CloudMark {
  /** From where the next reading goes on. */
  cursor?: string;
  /** The ids of records that only a later version of the app can read. */
  leftOut?: readonly string[];
}
export type Owned<Value> = RecordsByOwner<Records<Value>, CloudMark>;

/** Where the device keeps one kind of records. */
export interface Shelf<Value> {
  read(): Promise<Owned<Value>>;
  /** What has to be written for the device to hold these in place of what was read; `keep` once that is done. */
  changesFor(next: Owned<Value>): Promise<{ pairs: Pairs; keep: () => void }>;
}

const NOTHING = { schemaVersion: 1, owners: {} } as const;

/** Everything in one text: for the few records that students change. */
export function oneText<Value>(storageKey: string): Shelf<Value> {
  /** Understanding a text takes longer than reading it. */
  let known: { text: string | null; document: Owned<Value>; isWhole: boolean } | undefined;
  return {
    async read() {
      const text = await appStorage.getItem(storageKey);
      if (!known || text !== known.text) known = { text, ...understand<Value>(text) };
      return known.document;
    },
    async changesFor(next) {
      if (known?.text && !known.isWhole) await setAside(storageKey, known.text);
      const text = JSON.stringify(next);
      return {
        pairs: [[storageKey, text]],
        keep: () => {
          known = { text, document: next, isWhole: true };
        },
      };
    },
  };
}

/** What is no record at all is skipped, so that the others can be read. */
function understand<Value>(text: string | null): { document: Owned<Value>; isWhole: boolean } {
  if (isOfLaterForm(text)) throw savedByNewerApp();
  const document = parseRecordsByOwner<Records<Value>, CloudMark>(text);
  if (!document) return { document: NOTHING, isWhole: false };
  let isWhole = true;
  const owners = Object.entries(document.owners).map(([owner, records]) => {
    const stored = Object.entries(records ?? {});
    const sound = stored.filter(([, record]) => isRecord(record));
    isWhole &&= sound.length === stored.length;
    return [owner, Object.fromEntries(sound)];
  });
  return { document: { ...document, owners: Object.fromEntries(owners) }, isWhole };
}

const isRecord = <Value>(record: StoredRecord<Value> | null | undefined): record is StoredRecord<Value> =>
  typeof record?.value === 'object' &&
  record.value !== null &&
  Array.isArray(record.history) &&
  Number.isInteger(record.version) &&
  Date.parse(record.updatedAt) > 0;

/**
 * Each record under a key of its own, which names its owner: for a history that only grows. It is read once. The kind's
 * own key has the marks of the cloud, and all records where an earlier version of the app has written them.
 */
export function oneTextEach<Value extends { id: string }>(storageKey: string): Shelf<Value> {
  const shared = oneText<Value>(storageKey);
  const keyOf = (owner: string, id: string) => `${storageKey}:${owner}::${id}`;
  /** What has keys of its own. */
  let kept: Owned<Value>['owners'] | undefined;
  let known: Owned<Value> | undefined;
  onWrittenElsewhere((keys) => {
    if (keys.some((key) => key.startsWith(storageKey))) known = undefined;
  });

  async function readEach() {
    const owners: Record<string, Record<string, StoredRecord<Value>>> = {};
    for (const [key, text] of await appStorage.entries(`${storageKey}:`)) {
      const [owner = '', ...id] = key.slice(storageKey.length + 1).split('::');
      const record = id.length > 0 ? parse<Value>(text) : null;
      if (!isRecord(record)) continue;
      owners[owner] ??= {};
      owners[owner][record.value.id] = record;
    }
    return owners;
  }
  return {
    async read() {
      if (known) return known;
      const [earlier, own] = await Promise.all([shared.read(), readEach()]);
      const names = Object.keys({ ...earlier.owners, ...own });
      const owners = names.map((owner) => [owner, { ...earlier.owners[owner], ...own[owner] }]);
      kept = own;
      known = { ...earlier, owners: Object.fromEntries(owners) };
      return known;
    },
    async changesFor(next) {
      const pairs: Pairs = [];
      for (const owner of Object.keys({ ...kept, ...next.owners })) {
        const [before = {}, after = {}] = [kept?.[owner], next.owners[owner]];
        if (before === after) continue;
        for (const [id, record] of Object.entries(after))
          if (record !== before[id]) pairs.push([keyOf(owner, id), JSON.stringify(record)]);
        for (const id of Object.keys(before)) if (!after[id]) pairs.push([keyOf(owner, id), null]);
      }
      const { owners, cloud } = await shared.read();
      const isMarked = Object.keys(owners).length === 0 && isSameContent(cloud, next.cloud);
      const marks = isMarked ? undefined : await shared.changesFor({ ...NOTHING, cloud: next.cloud });
      return {
        pairs: [...pairs, ...(marks?.pairs ?? [])],
        keep: () => {
          marks?.keep();
          kept = next.owners;
          known = next;
        },
      };
    },
  };
}

function parse<Value>(text: string): StoredRecord<Value> | null {
  try {
    return JSON.parse(text);
  } catch {
    return null; // It stays stored, and tells nobody anything.
  }
}
