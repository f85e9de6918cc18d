import { z } from 'zod';
import { clock } from '#/core/clock';

export const FIREBASE_DATA_VERSION = 1;

export type SyncOwner = { kind: 'user'; userId: string } | { kind: 'guest'; guestId: string };
export type SyncPolicy = 'latest_wins' | 'merge_progress' | 'create_immutable' | 'delete';
export type Document = Record<string, unknown>;

/** One change that waits to be sent. */
export interface SyncOperation {
  /** Its place in the queue: one for each document of an owner, and one for each guest whose work is being added. */
  id: string;
  collection: string;
  documentId: string;
  owner: SyncOwner;
  policy: SyncPolicy;
  payload: Document;
  /** When this owner's first unsent change to the document was queued. */
  createdAt: string;
  attempts: number;
  lastError?: string;
  migrationId?: string;
  /** Tells a change from the one that takes its place while it is being sent. */
  change: string;
}

export interface SyncStatus {
  /** Waiting changes of everybody who uses this device. */
  pending: number;
  isSyncing: boolean;
  lastSyncedAt: string | null;
  lastError: string | null;
}

export interface FlushResult {
  operationId: string;
  success: boolean;
  error?: string;
}

export const ownerId = (owner: SyncOwner) => (owner.kind === 'user' ? owner.userId : owner.guestId);
export const ownerKey = (owner: SyncOwner) => `${owner.kind}:${ownerId(owner)}`;
export const operationKey = (collection: string, documentId: string, owner: SyncOwner) =>
  `${ownerKey(owner)}::${collection}::${documentId}`;

/** A name that the cloud accepts for a document, whatever the text. */
export const safeDocumentId = (text: string) => text.replace(/[^A-Za-z0-9_-]/g, '_');

/** What tells the newer of two copies of a record that changed at this time. */
export const metadata = (time: string) => ({
  dataVersion: FIREBASE_DATA_VERSION,
  revision: Date.parse(time) || clock.now(),
  clientUpdatedAt: time,
});

export const firebaseDataVersionSchema = z.object({
  dataVersion: z.int().min(1),
  revision: z.int().min(0),
  clientUpdatedAt: z.iso.datetime(),
});

export const baseDocumentSchema = firebaseDataVersionSchema.extend({
  id: z.string().min(1),
  userId: z.string().min(1),
});
export const looseUserDocumentSchema = z.looseObject(baseDocumentSchema.shape);
export type UserDocument = z.infer<typeof looseUserDocumentSchema>;

const numberIn = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
export const timeIn = (value: unknown) => (typeof value === 'string' && Date.parse(value)) || 0;

/** Of two copies the one with the higher revision is newer, and at equal revisions the one that changed later. */
export function isIncomingNewer(incoming: Document, stored: Document | undefined) {
  if (!stored) return true;
  const difference = numberIn(incoming.revision) - numberIn(stored.revision);
  if (difference !== 0) return difference > 0;
  return timeIn(incoming.clientUpdatedAt) > timeIn(stored.clientUpdatedAt);
}
