import { z } from 'zod';
import { clock } from '#/core/clock';
import { timeOf, union } from '#/core/merging';
import { readUntilSchema } from '#/core/readUntil';
import { persistedStore } from '#/core/saving/persistedStore';
import { storageKeys } from '#/core/storageKeys';
import {
  type AdmissionPlan,
  admissionPlanSchema,
  type DailyActivity,
  dailyActivitySchema,
  type PlanSettings,
  planSettingsSchema,
} from '../plan/studyPlan';
import { studyPlanService } from '../plan/studyPlanService';

const motivationDataSchema = z.object({
  planSettings: planSettingsSchema,
  admissionPlan: admissionPlanSchema.nullable(),
  /** Activities that were moved to a later day. */
  carriedActivities: z.array(dailyActivitySchema),
  /** The originals of moved activities, which no longer show on their day. */
  rescheduledActivityIds: z.array(z.string()),
  /** When each achievement was first reached, by its id. */
  unlockedAchievements: z.record(z.string(), z.string()),
  /** Achievements that weren't celebrated yet, the oldest first. */
  pendingAchievementIds: z.array(z.string()),
  readUntil: readUntilSchema,
});
type MotivationData = z.infer<typeof motivationDataSchema>;

const initialMotivation: MotivationData = {
  planSettings: { minuteGoal: 30, questionGoal: 15, prioritySubjectIds: ['m1', 'lectora'] },
  admissionPlan: null,
  carriedActivities: [],
  rescheduledActivityIds: [],
  unlockedAchievements: {},
  pendingAchievementIds: [],
  readUntil: {},
};

/** Merges the achievements of two devices, each with its earlier time. Returns `ours` itself if nothing changed. */
export function mergedAchievements(ours: Record<string, string>, theirs: Readonly<Record<string, string>>) {
  const news = Object.entries(theirs).filter(([id, time]) => {
    const own = ours[id];
    return !own || timeOf(time) < timeOf(own);
  });
  return news.length > 0 ? { ...ours, ...Object.fromEntries(news) } : ours;
}

/** The account's achievements and plans after it took over a guest's. */
const withGuestMotivation = (own: MotivationData, guests: MotivationData): MotivationData => ({
  planSettings: own.planSettings,
  admissionPlan: own.admissionPlan ?? guests.admissionPlan,
  carriedActivities: [
    ...own.carriedActivities,
    ...guests.carriedActivities.filter(({ id }) => !own.carriedActivities.some((carried) => carried.id === id)),
  ],
  rescheduledActivityIds: union(own.rescheduledActivityIds, guests.rescheduledActivityIds),
  unlockedAchievements: mergedAchievements(own.unlockedAchievements, guests.unlockedAchievements),
  pendingAchievementIds: union(
    own.pendingAchievementIds,
    guests.pendingAchievementIds.filter((id) => !own.unlockedAchievements[id]),
  ),
  readUntil: own.readUntil,
});

export interface MotivationState extends MotivationData {
  updatePlanSettings: (patch: Partial<PlanSettings>) => void;
  applyAdmissionPlan: (plan: AdmissionPlan) => void;
  rescheduleActivities: (sourceIds: readonly string[], activities: readonly DailyActivity[]) => void;
  registerUnlockedAchievements: (ids: readonly string[], time?: string) => void;
  dismissAchievement: (id: string) => void;
  clearMotivationData: () => void;
}

export const useMotivationStore = persistedStore<MotivationState>(
  { key: storageKeys.motivation, schema: motivationDataSchema, personal: { takeOver: withGuestMotivation } },
  (set) => ({
    ...initialMotivation,
    updatePlanSettings: (patch) =>
      set(({ planSettings }) => ({ planSettings: studyPlanService.normalizeSettings({ ...planSettings, ...patch }) })),
    applyAdmissionPlan: (admissionPlan) => set({ admissionPlan }),
    rescheduleActivities: (sourceIds, activities) =>
      set(({ rescheduledActivityIds, carriedActivities }) => ({
        rescheduledActivityIds: [...new Set([...rescheduledActivityIds, ...sourceIds])],
        carriedActivities: [
          ...carriedActivities.filter((carried) => !activities.some(({ id }) => id === carried.id)),
          ...activities,
        ],
      })),
    registerUnlockedAchievements: (ids, time = clock.nowIso()) =>
      set((state) => {
        const news = ids.filter((id) => !state.unlockedAchievements[id]);
        if (news.length === 0) return state;
        return {
          unlockedAchievements: { ...state.unlockedAchievements, ...Object.fromEntries(news.map((id) => [id, time])) },
          pendingAchievementIds: [...new Set([...state.pendingAchievementIds, ...news])],
        };
      }),
    dismissAchievement: (id) =>
      set(({ pendingAchievementIds }) => ({
        pendingAchievementIds: pendingAchievementIds.filter((pending) => pending !== id),
      })),
    clearMotivationData: () => set(initialMotivation),
  }),
);
