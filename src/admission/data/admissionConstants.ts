/** The admission process that students plan for. Raise it by hand each year. */
export const ADMISSION_PROCESS_YEAR = 2027;
export const MAX_TARGET_CAREERS = 20;

export const ADMISSION_YEAR_MIN = 2000;
/** How many years ahead of today an admission year may be. */
export const ADMISSION_YEAR_MAX_OFFSET = 10;

export const ADMISSION_SCORE_MIN = 100;
export const ADMISSION_SCORE_MAX = 1000;

export const WEIGHTING_TOTAL = 1;
export const WEIGHTING_EPSILON = 1e-9;

/** Both ends included. */
export interface ScoreRange {
  readonly minimum: number;
  readonly maximum: number;
}
export const DEFAULT_ADMISSION_SCORE_RANGE: ScoreRange = { minimum: ADMISSION_SCORE_MIN, maximum: ADMISSION_SCORE_MAX };
export const ADMISSION_SCORE_RANGES: Readonly<Record<number, ScoreRange>> = { 2027: DEFAULT_ADMISSION_SCORE_RANGE };

export const getAdmissionScoreRange = (processYear: number): ScoreRange =>
  ADMISSION_SCORE_RANGES[processYear] ?? DEFAULT_ADMISSION_SCORE_RANGE;
