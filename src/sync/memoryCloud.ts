import type { Document } from './syncRecords';

interface Query {
  path: string;
  equal?: [field: string, value: unknown];
  orderBy?: string;
  from?: (document: Document, path: string) => boolean;
  most?: number;
}
interface Write {
  path: string;
  /** Absent for a removal. */
  data?: Document;
}
/** An answer can get lost after the work was done. */
export type Fault = 'refused' | 'unanswered' | 'answerLost';

const failure = (code: string) => Object.assign(new Error(code), { code });
const SERVER_TIME = Symbol('the time of the write');
/** Written once: the cloud refuses to write over them. */
const IMMUTABLE = /\/(answers|projectionHistory)\//;

class Timestamp {
  constructor(readonly milliseconds: number) {}
  static fromMillis = (milliseconds: number) => new Timestamp(milliseconds);
  toDate = () => new Date(this.milliseconds);
}

/**
 * The cloud for tests: the functions of the lite client that the app uses, over documents in memory. Several devices
 * can share one, and `faultOf` says how each call fares.
 */
export function memoryCloud(faultOf: (call: 'read' | 'write') => Fault | undefined = () => undefined) {
  const documents = new Map<string, Document>();
  /** What was read, what was written and how that failed. */
  const calls: string[] = [];
  let time = Date.parse('2026-01-01T00:00:00.000Z');

  async function answer<Answer>(kind: 'read' | 'write', path: string, work: () => Answer): Promise<Answer> {
    const fault = faultOf(kind);
    calls.push([kind, path, fault].join(' ').trim());
    await undefined; // Others go on while it is under way.
    if (fault === 'refused') throw failure('permission-denied');
    if (fault === 'unanswered') throw failure('unavailable');
    const result = work();
    await undefined;
    if (fault === 'answerLost') throw failure('unavailable');
    return result;
  }

  function commit(writes: readonly Write[]) {
    if (writes.some(({ path, data }) => data && IMMUTABLE.test(path) && documents.has(path)))
      throw failure('permission-denied');
    time += 120_000;
    for (const { path, data } of writes) {
      const withTime = ([name, value]: [string, unknown]) => [
        name,
        value === SERVER_TIME ? new Timestamp(time) : value,
      ];
      if (data) documents.set(path, Object.fromEntries(Object.entries(data).map(withTime)));
      else documents.delete(path);
    }
  }

  const timeIn = (document: Document, field: string) => (document[field] as Timestamp).milliseconds;
  const snapshotOf = (path: string) => {
    const data = documents.get(path);
    return { id: path.slice(path.lastIndexOf('/') + 1), path, exists: () => data !== undefined, data: () => data };
  };

  function find({ path, equal, orderBy, from, most }: Query) {
    const found = [...documents]
      .filter(([name]) => name.startsWith(`${path}/`) && !name.slice(path.length + 1).includes('/'))
      .filter(([, document]) => !equal || document[equal[0]] === equal[1])
      .sort(
        ([a, first], [b, second]) => (orderBy && timeIn(first, orderBy) - timeIn(second, orderBy)) || (a < b ? -1 : 1),
      )
      .filter(([name, document]) => !from || from(document, name))
      .slice(0, most);
    return { size: found.length, docs: found.map(([name]) => snapshotOf(name)) };
  }

  const lite = {
    Timestamp,
    serverTimestamp: () => SERVER_TIME,
    collection: (_database: unknown, path: string): Query => ({ path }),
    doc: ({ path }: Query, name: string) => ({ path: `${path}/${name}` }),

    query: (...parts: Partial<Query>[]) => Object.assign({}, ...parts) as Query,
    where: (field: string, _operator: '==', value: unknown): Partial<Query> => ({ equal: [field, value] }),
    orderBy: (field: string): Partial<Query> => ({ orderBy: field }),
    limit: (most: number): Partial<Query> => ({ most }),
    startAt: (since: Timestamp): Partial<Query> => ({
      from: (document) => timeIn(document, 'serverUpdatedAt') >= since.milliseconds,
    }),
    startAfter: ({ path: last, data }: ReturnType<typeof snapshotOf>): Partial<Query> => ({
      from: (document, path) => {
        const difference = timeIn(document, 'serverUpdatedAt') - timeIn(data() ?? {}, 'serverUpdatedAt');
        return difference > 0 || (difference === 0 && path > last);
      },
    }),
    getDoc: ({ path }: Query) => answer('read', path, () => snapshotOf(path)),
    getDocs: (query: Query) => answer('read', query.path, () => find(query)),

    async runTransaction(_database: unknown, work: (transaction: object) => Promise<void>): Promise<void> {
      const read = new Map<string, Document | undefined>();
      const writes: Write[] = [];
      await work({
        get: async ({ path }: Query) => {
          read.set(path, documents.get(path));
          return snapshotOf(path);
        },
        set: ({ path }: Query, data: Document) => writes.push({ path, data }),
      });
      const isDone = await answer('write', [...read.keys()].join(), () => {
        if ([...read].some(([path, data]) => documents.get(path) !== data)) return false;
        commit(writes);
        return true;
      });
      if (!isDone) await lite.runTransaction(_database, work);
    },

    writeBatch() {
      const writes: Write[] = [];
      return {
        set: ({ path }: Query, data: Document) => writes.push({ path, data }),
        delete: ({ path }: Query) => writes.push({ path }),
        commit: () => answer('write', writes.map(({ path }) => path).join(), () => commit(writes)),
      };
    },
  };
  return { documents, calls, lite };
}
