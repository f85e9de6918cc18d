import { replaceEqualDeep } from '@tanstack/react-query';
import { z } from 'zod';

/** How far each list of the cloud has been read. Stored together with what was read, so that the two always agree. */
export const readUntilSchema = z.record(z.string(), z.string());
export type ReadUntil = z.infer<typeof readUntilSchema>;

/** Returns `readUntil` itself if nothing changed. */
export const advance = (readUntil: ReadUntil, news: ReadUntil): ReadUntil =>
  replaceEqualDeep(readUntil, { ...readUntil, ...news });

/** Marks records that were made while nothing was queued for the cloud: the account's next read compares everything. */
export const UNQUEUED: ReadUntil = { unqueued: 'yes' };

/** How far an account has read after it took over a guest's work; from the start, if that work was never queued. */
export const readUntilWith = (own: ReadUntil, guests: ReadUntil): ReadUntil => ('unqueued' in guests ? {} : own);
