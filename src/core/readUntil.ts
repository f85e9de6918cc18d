import { replaceEqualDeep } from '@tanstack/react-query';
import { z } from 'zod';

/** How far each list of the cloud has been read; kept with what came of it, so that neither is lost without the other. */
export const readUntilSchema = z.record(z.string(), z.string());
export type ReadUntil = z.infer<typeof readUntilSchema>;

/** The very same when nothing has changed. */
export const advance = (readUntil: ReadUntil, news: ReadUntil): ReadUntil =>
  replaceEqualDeep(readUntil, { ...readUntil, ...news });

/** Marks what was done while nothing was queued for the cloud: an account has to compare it. */
export const UNQUEUED: ReadUntil = { unqueued: 'yes' };

/** From where an account reads on after taking over a guest's work. */
export const readUntilWith = (own: ReadUntil, guests: ReadUntil): ReadUntil => ('unqueued' in guests ? {} : own);
