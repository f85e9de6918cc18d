import { z } from 'zod';
import { clock, timeOfChange } from '#/core/clock';
import { isOther } from '#/core/joining';
import { persistedStore } from '#/core/saving/persistedStore';
import { storageKeys } from '#/core/storageKeys';
import { subjectIdSchema } from '#/study/questions/questionSchema';
import {
  BEFORE_ANY_EDIT,
  editTimesSchema,
  fieldsNewerIn,
  type ProfileField,
  type ProfileValues,
  profileFields,
} from './profile';

const profileDataSchema = z.object({
  displayName: z.string(),
  paesYear: z.number(),
  subjectIds: z.array(subjectIdSchema),
  editedAt: editTimesSchema,
});
type ProfileData = z.infer<typeof profileDataSchema>;

/** What a student is called who has not said how. */
export const NAMELESS = 'Estudiante';

const newProfile = (): ProfileData => ({
  displayName: NAMELESS,
  paesYear: new Date(clock.now()).getFullYear() + 1,
  subjectIds: ['m1', 'lectora'],
  editedAt: {},
});

interface ProfileState extends ProfileData {
  /** What the student has changed, or seen and left as it was. */
  edit: (values: Partial<ProfileValues>, before: Partial<ProfileValues>) => void;
  clearProfile: () => void;
}

/** Who the student is, as this device knows it. The target score belongs to the study store; its time is here. */
export const useProfileStore = persistedStore<ProfileState>(
  {
    key: storageKeys.profile,
    version: 1,
    schema: profileDataSchema,
    migrate: withEditTimes,
    personal: {
      offer: (guests) => ({
        ...guests,
        editedAt: Object.fromEntries(Object.keys(guests.editedAt).map((field) => [field, BEFORE_ANY_EDIT])),
      }),
      takeOver: (own, guests) => {
        const offered = fieldsNewerIn(guests.editedAt, own.editedAt);
        const ofWhom = (field: ProfileField) => (offered.includes(field) ? guests : own);
        return {
          displayName: ofWhom('displayName').displayName,
          paesYear: ofWhom('paesYear').paesYear,
          subjectIds: ofWhom('subjectIds').subjectIds,
          editedAt: {
            ...own.editedAt,
            ...Object.fromEntries(offered.map((field) => [field, guests.editedAt[field]])),
          },
        };
      },
    },
  },
  (set) => ({
    ...newProfile(),
    edit: ({ targetScore, ...fields }, before) => {
      const now = clock.nowIso();
      set(({ editedAt }) => {
        const times = { ...editedAt };
        for (const [field, value] of Object.entries({ ...fields, targetScore }) as [ProfileField, unknown][])
          if (value !== undefined && value !== NAMELESS)
            times[field] = isOther(before[field], value)
              ? timeOfChange(editedAt[field] ?? '', now)
              : (editedAt[field] ?? BEFORE_ANY_EDIT);
        return { ...fields, editedAt: times };
      });
    },
    clearProfile: () => set(newProfile()),
  }),
);

/** Version 0 held an edit that the cloud didn't have yet, without its time. */
function withEditTimes(saved: unknown) {
  const state = saved as { pendingSync?: ProfileValues | null };
  if (!state?.pendingSync) return saved;
  const now = clock.nowIso();
  return { ...state, editedAt: Object.fromEntries(profileFields.map((field) => [field, now])) };
}
