import { z } from 'zod';
import { isSameContent } from '#/core/merging';
import { subjectIds } from '#/core/subjects';
import { subjectIdSchema } from '#/study/questions/questionSchema';
import { topicMasteryStateSchema } from '#/study/record/topicMastery';
import { baseDocumentSchema, type Document, toTime } from '#/sync/syncRecords';

const count = z.int().min(0);
const bySubject = z.partialRecord(subjectIdSchema, count);

/** The totals of a student's record, as her document in `userProgress` holds them. */
export const firebaseUserProgressSchema = z
  .looseObject({
    ...baseDocumentSchema.shape,
    totals: z.object({
      answered: count,
      correct: count,
      studiedSeconds: count,
      practiceSessions: count,
      examSessions: count,
    }),
    subjectAnswered: bySubject,
    subjectCorrect: bySubject,
    currentStreak: count,
    bestStreak: count,
    lastActivityAt: z.iso.datetime().nullable(),
    /** Earlier versions read it. This one counts it from the answers. */
    topicMastery: z.record(z.string(), topicMasteryStateSchema).optional(),
    streakProtectedDates: z.array(z.string()).optional(),
    /** Guests whose progress has already been added. */
    appliedMigrationIds: z.array(z.string()).optional(),
  })
  .refine(({ totals }) => totals.correct <= totals.answered, {
    message: 'Las respuestas correctas no pueden superar las respondidas.',
  });
export type UserProgress = z.infer<typeof firebaseUserProgressSchema>;

type Counters = Partial<Record<(typeof subjectIds)[number], number>>;

export const buildSubjectCounters = (counts: Counters) =>
  Object.fromEntries(subjectIds.map((id) => [id, counts[id] ?? 0])) as Record<(typeof subjectIds)[number], number>;

const MAX_MIGRATIONS = 20;

const numberIn = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
const objectOrEmpty = (value: unknown) => (value !== null && typeof value === 'object' ? (value as Document) : {});

function mergedEntries<T>(stored: unknown, incoming: unknown, combine: (a: unknown, b: unknown) => T) {
  const [a, b] = [objectOrEmpty(stored), objectOrEmpty(incoming)];
  return Object.fromEntries(Object.keys({ ...a, ...b }).map((name) => [name, combine(a[name], b[name])]));
}
const larger = (a: unknown, b: unknown) => Math.max(numberIn(a), numberIn(b));
const sum = (a: unknown, b: unknown) => numberIn(a) + numberIn(b);

/**
 * The later state of a topic; of equal times, the one that counts more answers. If these are equal too, the stored one
 * stays: otherwise two devices with different scores would replace each other's at every synchronisation.
 */
function latestMastery(stored: unknown, incoming: unknown) {
  const [a, b] = [objectOrEmpty(stored), objectOrEmpty(incoming)];
  const lead = toTime(b.updatedAt) - toTime(a.updatedAt) || numberIn(b.attempts) - numberIn(a.attempts);
  return lead > 0 ? incoming : (stored ?? incoming);
}

const protectedDatesIn = ({ streakProtectedDates: dates }: Document) => (Array.isArray(dates) ? dates : []);

/** The fields with progress. The others say whose document it is, when it changed and which guests it includes. */
type MergedField = Exclude<
  keyof typeof firebaseUserProgressSchema.shape,
  keyof typeof baseDocumentSchema.shape | 'lastActivityAt' | 'appliedMigrationIds'
>;

/** Only values that never shrink: merging would undo a decrease. What a student may change belongs in `profile.ts`. */
type GrowingValue = number | Record<string, unknown> | readonly unknown[];

/** Device and cloud may each have newer progress: counts and streaks never fall, and each topic keeps its later state. */
function mergedProgress(
  stored: Document,
  incoming: Document,
  combineCounts: (a: unknown, b: unknown) => number,
): Document {
  const merged: Record<MergedField, GrowingValue> = {
    totals: mergedEntries(stored.totals, incoming.totals, combineCounts),
    subjectAnswered: mergedEntries(stored.subjectAnswered, incoming.subjectAnswered, combineCounts),
    subjectCorrect: mergedEntries(stored.subjectCorrect, incoming.subjectCorrect, combineCounts),
    currentStreak: larger(stored.currentStreak, incoming.currentStreak),
    bestStreak: larger(stored.bestStreak, incoming.bestStreak),
    topicMastery: mergedEntries(stored.topicMastery, incoming.topicMastery, latestMastery),
    streakProtectedDates: [...new Set([stored, incoming].flatMap(protectedDatesIn))].sort(),
  };
  return { ...stored, ...incoming, ...merged };
}

export const mergeMonotonicProgress = (stored: Document, incoming: Document) =>
  mergedProgress(stored, incoming, larger);

/** Whether the device's progress would change the stored document. */
export function isAheadOf(current: UserProgress, stored: Document) {
  const { lastActivityAt, ...merged } = mergedProgress(stored, current, larger);
  const { id, userId, dataVersion, revision, clientUpdatedAt, ...counted } = merged as UserProgress;
  return current.totals.answered > 0 && !isSameContent(stored, { ...stored, ...counted });
}

/** Adds a guest's counts to the account's, once for each migration. */
export function mergeGuestProgress(stored: Document | undefined, incoming: Document, migrationId: string): Document {
  const listed = stored?.appliedMigrationIds;
  const applied = Array.isArray(listed) ? listed.filter((id) => typeof id === 'string') : [];
  if (stored && applied.includes(migrationId)) return stored;
  const isStoredLater = toTime(stored?.lastActivityAt) > toTime(incoming.lastActivityAt);
  return {
    ...mergedProgress(stored ?? {}, incoming, sum),
    lastActivityAt: (isStoredLater ? stored : incoming)?.lastActivityAt ?? null,
    revision: larger(stored?.revision, incoming.revision) + 1,
    clientUpdatedAt: new Date(larger(toTime(stored?.clientUpdatedAt), toTime(incoming.clientUpdatedAt))).toISOString(),
    appliedMigrationIds: [...applied, migrationId].slice(-MAX_MIGRATIONS),
  };
}
