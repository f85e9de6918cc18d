import { replaceEqualDeep } from '@tanstack/react-query';
import { z } from 'zod';

/** How far each list of the cloud has been read; kept with what came of it, so that neither is lost without the other. */
export const readUntilSchema = z.record(z.string(), z.string());
export type ReadUntil = z.infer<typeof readUntilSchema>;

/** The very same when nothing has changed. */
export const advance = (readUntil: ReadUntil, news: ReadUntil): ReadUntil =>
  replaceEqualDeep(readUntil, { ...readUntil, ...news });
