import { z } from 'zod';
import { clock } from '#/core/clock';
import { persistedStore } from '#/core/persistedStore';
import { storageKeys } from '#/core/storageKeys';
import { subjectIdSchema } from '#/study/questions/questionSchema';
import type { ProfileValues } from './profile';

const profileSchema = z.object({
  displayName: z.string(),
  paesYear: z.number(),
  subjectIds: z.array(subjectIdSchema),
});
const profileDataSchema = profileSchema.extend({
  /** The last edit that the cloud doesn't have yet. */
  pendingSync: profileSchema.extend({ targetScore: z.number() }).nullable(),
});
type ProfileData = z.infer<typeof profileDataSchema>;

/** What a student is called who has not said how. */
export const NAMELESS = 'Estudiante';

const newProfile = (): ProfileData => ({
  displayName: NAMELESS,
  paesYear: new Date(clock.now()).getFullYear() + 1,
  subjectIds: ['m1', 'lectora'],
  pendingSync: null,
});

interface ProfileState extends ProfileData {
  /** An edit of the student's; it waits until the cloud has it. */
  edit: (values: ProfileValues) => void;
  /** The cloud has this edit. One made meanwhile still waits. */
  setSynced: (values: ProfileValues) => void;
  clearProfile: () => void;
}

/** Who the student is, as this device knows it. The target score belongs to the study store. */
export const useProfileStore = persistedStore<ProfileState>(
  {
    key: storageKeys.profile,
    schema: profileDataSchema,
    // What a guest has said about themselves is the account's newest edit.
    personal: { takeOver: (own, guests) => (guests.pendingSync ? guests : own) },
  },
  (set) => ({
    ...newProfile(),
    edit: (values) => {
      const { displayName, paesYear, subjectIds } = values;
      set({ displayName, paesYear, subjectIds, pendingSync: values });
    },
    setSynced: (values) =>
      set((state) => (JSON.stringify(state.pendingSync) === JSON.stringify(values) ? { pendingSync: null } : state)),
    clearProfile: () => set(newProfile()),
  }),
);
