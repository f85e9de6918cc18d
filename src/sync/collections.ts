import { type Document, safeDocumentId } from './syncRecords';

/** How the documents of a collection lie in the cloud. Whoever keeps something there says so here. */
export interface CloudCollection {
  collection: string;
  /** Under the student's own document; without it, at the top, beside those of everybody else. */
  location?: 'user_subcollection';
  /** Several students have documents with the same id: in the cloud their names begin with the uid. */
  idsRepeat?: boolean;
  /** The stores hold what it carries: no copy of the cloud's documents is kept on the device. */
  isKeptInStores?: boolean;
  /** The document that comes of the stored one and a newer change. Without it the change's fields replace the stored ones. */
  merge?: (stored: Document, incoming: Document) => Document;
  /** Adds what a guest has done to what the account has, once for each migration. */
  addGuest?: (stored: Document | undefined, incoming: Document, migrationId: string) => Document;
}

const known = new Map<string, CloudCollection>();

export function defineCollection(definition: CloudCollection) {
  known.set(definition.collection, definition);
}

/** Absent until the room that keeps it has been loaded; its changes wait until then. */
export const collectionNamed = (collection: string) => known.get(collection);

export const mergeDocuments = ({ merge }: CloudCollection, stored: Document | undefined, incoming: Document) =>
  stored ? (merge?.(stored, incoming) ?? { ...stored, ...incoming }) : incoming;

/** What the cloud calls a student's document. */
export const cloudName = ({ idsRepeat }: CloudCollection, documentId: string, userId: string) =>
  safeDocumentId(idsRepeat ? `${userId}-${documentId}` : documentId);

export const collectionPath = ({ collection, location }: CloudCollection, userId: string) =>
  location === 'user_subcollection' ? `users/${userId}/${collection}` : collection;
