import type { z } from 'zod';
import { type Document, isIncomingNewer, safeDocumentId } from './syncRecords';

/** How the documents of a collection lie in the cloud. Whoever keeps something there says so here. */
export interface CloudCollection {
  collection: string;
  /** Under the student's own document; without it, at the top, beside those of everybody else. */
  location?: 'user_subcollection';
  /** Several students have documents with the same id: in the cloud their names begin with the uid. */
  idsRepeat?: boolean;
  /** The stores hold what it carries: no copy of the cloud's documents is kept on the device. */
  isKeptInStores?: boolean;
  /** What this version of the app can read. Anything else is a later one's: it stays as it is. */
  schema?: z.ZodType;
  /** The document that comes of the stored one and a newer change. Without it the change's fields replace the stored ones. */
  merge?: (stored: Document, incoming: Document) => Document;
  /**
   * In place of `merge`, where copies that were changed apart are joined, whichever is newer: gives the stored document
   * itself when it lacks nothing. Otherwise an older change is dropped.
   */
  join?: (stored: Document, incoming: Document) => Document;
  /** Whether a guest's change says nothing to the account that takes over the others. */
  staysWithGuest?: (payload: Document) => boolean;
  /** Adds what a guest has done to what the account has, once for each migration. */
  addGuest?: (stored: Document | undefined, incoming: Document, migrationId: string) => Document;
}

const known = new Map<string, CloudCollection>();

export function defineCollection(definition: CloudCollection) {
  known.set(definition.collection, definition);
}

/** Absent until the room that keeps it has been loaded; its changes wait until then. */
export const collectionNamed = (collection: string) => known.get(collection);

/** What has to lie in the cloud after a change; the stored document itself when the change has no news. */
export function mergeDocuments({ merge, join }: CloudCollection, stored: Document | undefined, incoming: Document) {
  if (!stored) return incoming;
  if (join) return join(stored, incoming);
  if (!isIncomingNewer(incoming, stored)) return stored;
  return merge?.(stored, incoming) ?? { ...stored, ...incoming };
}

export const isReadable = ({ schema }: CloudCollection, document: Document) =>
  document.deleted === true || !schema || schema.safeParse(document).success;

/** What the cloud calls a student's document. */
export const cloudName = ({ idsRepeat }: CloudCollection, documentId: string, userId: string) =>
  safeDocumentId(idsRepeat ? `${userId}-${documentId}` : documentId);

export const collectionPath = ({ collection, location }: CloudCollection, userId: string) =>
  location === 'user_subcollection' ? `users/${userId}/${collection}` : collection;
