import type { Document } from './syncRecords';

/** Turns a document of the cloud into JSON. If it has an `id` field, that is used instead of its name. */
export const documentToJson = (id: string, data: Document) => ({ id, ...(withTimesAsText(data) as Document) });

/** Replaces Firestore's timestamps by ISO texts, at any depth. */
function withTimesAsText(value: unknown): unknown {
  if (value === null || typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(withTimesAsText);
  if ('toDate' in value && typeof value.toDate === 'function') return value.toDate().toISOString();
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, withTimesAsText(field)]));
}
