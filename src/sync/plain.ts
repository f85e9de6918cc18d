import type { Document } from './syncRecords';

/** A document of the cloud as the device keeps it. A field `id` of its own wins over its name. */
export const plain = (id: string, data: Document) => ({ id, ...(withTexts(data) as Document) });

/** Times of the cloud become ISO texts, at any depth. */
function withTexts(value: unknown): unknown {
  if (value === null || typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(withTexts);
  if ('toDate' in value && typeof value.toDate === 'function') return value.toDate().toISOString();
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, withTexts(field)]));
}
