import { z } from 'zod';
import { subjectIdSchema } from '#/study/questions/questionSchema';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import { baseDocumentSchema, type Document, metadata } from '#/sync/syncRecords';

const paesYear = z.int().min(2020).max(2100);
const targetScore = z.int().min(100).max(1000);

/** The form in which students say who they are. */
export const profileFormSchema = z.object({
  displayName: z.string().trim().min(2, 'Ingresa un nombre válido.').max(120),
  paesYear,
  targetScore,
  subjectIds: z.array(subjectIdSchema).min(1, 'Selecciona al menos una asignatura.'),
});
export type ProfileValues = z.infer<typeof profileFormSchema>;

export const profileFields = ['displayName', 'paesYear', 'targetScore', 'subjectIds'] as const;
export type ProfileField = (typeof profileFields)[number];

/** When the student last changed each field. Two devices may change different ones. */
export const editTimesSchema = z.partialRecord(z.enum(profileFields), z.string());
export type EditTimes = z.infer<typeof editTimesSchema>;

/** Of what a guest has set, or what was there from the start: it counts for an account that has nothing else. */
export const BEFORE_ANY_EDIT = new Date(0).toISOString();

export const fieldsNewerIn = (theirs: EditTimes, ours: EditTimes): ProfileField[] =>
  profileFields.filter((field) => (theirs[field] ?? '') > (ours[field] ?? ''));

export interface StudentProfile extends ProfileValues {
  userId: string | null;
  email: string | null;
}

/** A student's own document in the cloud. */
export const firebaseUserSchema = z.looseObject({
  ...baseDocumentSchema.shape,
  email: z.email().nullable(),
  displayName: z.string().max(120),
  paesYear: paesYear.nullable(),
  targetScore: targetScore.nullable(),
  subjectIds: z.array(subjectIdSchema),
  profileCompleted: z.boolean(),
  authProviders: z.array(z.string().max(80)).max(10),
  editedAt: editTimesSchema.optional(),
});

/** A document without times is as old as its last change; until a student has said who they are, it holds nothing of theirs. */
export function editTimesIn({ editedAt, profileCompleted, clientUpdatedAt, ...document }: Document): EditTimes {
  if (editedAt) return editedAt as EditTimes;
  const isSet = (value: unknown) => value !== null && value !== undefined && value !== '';
  const known = profileCompleted ? profileFields.filter((field) => isSet(document[field])) : [];
  return Object.fromEntries(known.map((field) => [field, String(clientUpdatedAt)]));
}

function joinProfiles(stored: Document, incoming: Document): Document {
  const [theirs, ours] = [editTimesIn(stored), editTimesIn(incoming)];
  const newer = fieldsNewerIn(ours, theirs);
  if (newer.length === 0) return stored;
  const pick = (from: Document) => Object.fromEntries(newer.map((field) => [field, from[field]]));
  const editedAt = { ...theirs, ...pick(ours) };
  const { email, authProviders } = incoming;
  const last = Object.values(editedAt).sort().at(-1) ?? '';
  return { ...stored, ...pick(incoming), email, authProviders, profileCompleted: true, editedAt, ...metadata(last) };
}

export const userRepository = new OfflineFirebaseRepository({
  collection: 'users',
  schema: firebaseUserSchema,
  join: joinProfiles,
});
