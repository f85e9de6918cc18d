import { clock } from '#/core/clock';
import { withOneDecimal } from '#/core/numbers';
import type { NotificationItem } from '#/study/inbox/notificationStore';
import { pointsBetween } from './careerWeighting';
import type { TargetCareerItem } from './targetCareers';

/** Points below a goal that still count as near it. */
const nearnessOf = (goal: number) => Math.max(10, goal * 0.02);

/** Notices for goals reached or near. The same rounded score gives the same id, which replaces the earlier notice. */
export const admissionProgressNotifications = (
  items: readonly TargetCareerItem[],
  createdAt = clock.nowIso(),
): NotificationItem[] =>
  items.flatMap(({ preference, isAvailable, hasWeighting, projectedScore, goalScore, goalLabel, name }) => {
    if (!isAvailable || !hasWeighting || projectedScore === null || goalScore === null) return [];
    const gap = pointsBetween(projectedScore, goalScore);
    const goal = goalLabel.toLowerCase();
    const notice = {
      source: 'local',
      createdAt,
      readAt: null,
      destination: 'admission',
      metadata: { preferenceId: preference.id },
    } as const;
    const subject = `${preference.id}-${Math.round(projectedScore)}`;
    if (gap <= 0)
      return {
        ...notice,
        id: `admission-goal-${subject}`,
        category: 'admission_goal_reached',
        title: `Meta alcanzada en ${name}`,
        body: `Tu puntaje ponderado de ${withOneDecimal(projectedScore)} alcanzó tu ${goal} de ${withOneDecimal(goalScore)}. Es una referencia, no una garantía de admisión.`,
      };
    if (gap > nearnessOf(goalScore)) return [];
    return {
      ...notice,
      id: `admission-near-${subject}`,
      category: 'admission_reference_near',
      title: `Estás cerca de tu ${goal} en ${name}`,
      body: `Te faltan ${withOneDecimal(gap)} puntos ponderados para tu referencia. Es una meta de estudio, no una probabilidad de admisión.`,
    };
  });
