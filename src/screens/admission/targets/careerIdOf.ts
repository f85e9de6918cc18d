import type { TargetCareerItem } from '#/admission/engine/targetCareers';

export const careerIdOf = ({ preference }: TargetCareerItem) =>
  preference.careerOfferingId ?? preference.customCareerId ?? '';
