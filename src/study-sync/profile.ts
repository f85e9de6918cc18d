import { z } from 'zod';
import { subjectIdSchema } from '#/study/questions/questionSchema';
import { OfflineFirebaseRepository } from '#/sync/OfflineFirebaseRepository';
import { baseDocumentSchema } from '#/sync/syncRecords';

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
});

export const userRepository = new OfflineFirebaseRepository({ collection: 'users', schema: firebaseUserSchema });
