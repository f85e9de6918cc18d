import type { CareerRequirements } from '../data/catalogueSchemas';
import {
  type AdmissionDataOrigin,
  type AdmissionDatasetStatus,
  type AdmissionTestId,
  admissionTestIdSchema,
} from '../data/fieldSchemas';
import type {
  AdmissionEligibilityResult,
  AdmissionEligibilityStatus,
  EligibilityReason,
  EligibilityReasonCode,
} from '../data/projectionSchemas';
import {
  ADMISSION_FACTOR_LABELS,
  ADMISSION_SCORE_FACTOR_IDS,
  type AdmissionScoreFactorId,
  type CareerWeights,
  type ElectiveRule,
  SHORT_FACTOR_LABELS,
} from '../data/scoreFactors';
import type { CareerWeightingResult, WeighedScore } from './careerWeighting';

export const ELIGIBILITY_RULE_VERSION = 'admission-eligibility-v1';

type FactorId = AdmissionScoreFactorId;

/** A career of the catalogue or of the student's own, as the rules see it. */
export interface EligibilityCareer {
  id: string;
  name: string;
  requiredTests: readonly AdmissionTestId[];
  requiresMathM2: boolean;
  electiveRequirement: ElectiveRule;
  requirements: CareerRequirements;
  weights: CareerWeights | null;
  dataOrigin: AdmissionDataOrigin;
  datasetStatus: AdmissionDatasetStatus;
}

/** What is known about a requirement that doesn't depend on scores. */
export interface EligibilityEvidence {
  id?: string;
  label: string;
  status: 'failed' | 'pending' | 'satisfied';
}

export type ScoreMap = ReadonlyMap<FactorId, number>;

interface Judgement {
  status: 'passed' | 'failed' | 'pending_information';
  messages: readonly string[];
}

export interface PedagogyEligibilityStrategy {
  version: string;
  evaluate(student: { career: EligibilityCareer; scores: ScoreMap }): Judgement;
}

export interface EligibilityInput {
  career: EligibilityCareer;
  scores: readonly WeighedScore[];
  /** Rounded. */
  weightedScore: number | null;
  weightingStatus: CareerWeightingResult['status'] | 'weights_unavailable';
  weightingMissingScores?: readonly FactorId[];
  institutionalRequirements?: readonly EligibilityEvidence[];
  specialRules?: readonly EligibilityEvidence[];
  pedagogyStrategy?: PedagogyEligibilityStrategy;
  additionalRules?: readonly EligibilityRule[];
}

export interface EligibilityContext {
  input: EligibilityInput;
  /** Only factors that have a score, wherever it comes from. */
  scores: ScoreMap;
}

export interface RuleEvaluation {
  ruleId: string;
  status: 'passed' | 'failed' | 'missing_scores' | 'pending_information' | 'weights_unavailable';
  reasons: EligibilityReason[];
  missingScores: FactorId[];
}

export interface EligibilityRule {
  id: string;
  evaluate(context: EligibilityContext): RuleEvaluation;
}

const TEST_NAMES = { ...SHORT_FACTOR_LABELS, history: ADMISSION_FACTOR_LABELS.history };

const passed = (ruleId: string): RuleEvaluation => ({ ruleId, status: 'passed', reasons: [], missingScores: [] });

function notPassed(
  ruleId: string,
  status: RuleEvaluation['status'],
  code: EligibilityReasonCode,
  messages: readonly string[],
): RuleEvaluation {
  const reasons = messages.map((message) => ({ code, ruleId, message, factor: null }));
  return { ruleId, status, reasons, missingScores: [] };
}

/** Names the missing scores of a rule. The rule is passed if there are none. */
function evaluateMissing(ruleId: string, factors: readonly FactorId[]): RuleEvaluation {
  const missingScores = [...new Set(factors)];
  if (missingScores.length === 0) return passed(ruleId);
  const reasons = missingScores.map((factor) => ({
    code: 'required_score_missing' as const,
    ruleId,
    message: `Falta el puntaje de ${TEST_NAMES[factor]}.`,
    factor,
  }));
  return { ruleId, status: 'missing_scores', reasons, missingScores };
}

const requireScores = (ruleId: string, factors: readonly FactorId[], scores: ScoreMap) =>
  evaluateMissing(
    ruleId,
    factors.filter((factor) => !scores.has(factor)),
  );

/** One failed requirement decides, whatever else is still pending. */
function judge(evidence: readonly EligibilityEvidence[]): Judgement {
  const labels = (status: EligibilityEvidence['status']) =>
    evidence.filter((item) => item.status === status).map(({ label }) => label);
  const [failed, pending] = [labels('failed'), labels('pending')];
  if (failed.length > 0) return { status: 'failed', messages: failed };
  return pending.length > 0 ? { status: 'pending_information', messages: pending } : { status: 'passed', messages: [] };
}

const evaluationOf = (
  ruleId: string,
  { status, messages }: Judgement,
  kind: 'institutional_requirement' | 'special_rule' | 'pedagogy_requirement',
) =>
  status === 'passed'
    ? passed(ruleId)
    : notPassed(ruleId, status, `${kind}_${status === 'failed' ? status : 'pending'}`, messages);

const TESTS_WITH_A_RULE_OF_THEIR_OWN: readonly FactorId[] = ['mathM2', 'science', 'history', 'specialTest'];

export class RequiredTestRule implements EligibilityRule {
  readonly id = 'required_tests';
  evaluate({ input, scores }: EligibilityContext) {
    const tests = input.career.requiredTests.filter((test) => !TESTS_WITH_A_RULE_OF_THEIR_OWN.includes(test));
    return requireScores(this.id, tests, scores);
  }
}

export class MathM2RequirementRule implements EligibilityRule {
  readonly id = 'math_m2_requirement';
  evaluate({ input: { career }, scores }: EligibilityContext) {
    const isRequired = career.requiresMathM2 || career.requiredTests.includes('mathM2');
    return requireScores(this.id, isRequired ? ['mathM2'] : [], scores);
  }
}

export class ElectiveRequirementRule implements EligibilityRule {
  readonly id = 'elective_requirement';
  evaluate({ input: { career }, scores }: EligibilityContext) {
    switch (career.electiveRequirement) {
      case 'none':
        return passed(this.id);
      case 'science_only':
        return requireScores(this.id, ['science'], scores);
      case 'history_only':
        return requireScores(this.id, ['history'], scores);
      case 'best_of_science_or_history':
      case 'either_without_optimization':
        return scores.has('science') || scores.has('history')
          ? passed(this.id)
          : requireScores(this.id, ['science', 'history'], scores);
      case 'institution_specific': {
        const electives = career.requiredTests.filter((test) => test === 'science' || test === 'history');
        if (electives.length > 0) return requireScores(this.id, electives, scores);
        return notPassed(this.id, 'pending_information', 'special_rule_pending', [
          'La institución debe informar qué prueba electiva exige.',
        ]);
      }
    }
  }
}

export class MinimumAverageRule implements EligibilityRule {
  readonly id = 'minimum_reading_math_m1_average';
  evaluate({ input, scores }: EligibilityContext) {
    const minimum = input.career.requirements.minimumAverageReadingMathM1Score;
    if (minimum === null) return passed(this.id);
    const reading = scores.get('reading');
    const mathM1 = scores.get('mathM1');
    if (reading === undefined || mathM1 === undefined) return requireScores(this.id, ['reading', 'mathM1'], scores);
    if ((reading + mathM1) / 2 >= minimum) return passed(this.id);
    return notPassed(this.id, 'failed', 'minimum_average_not_met', [
      `El promedio entre Competencia Lectora y Matemática M1 debe ser al menos ${minimum}.`,
    ]);
  }
}

export class MinimumWeightedScoreRule implements EligibilityRule {
  readonly id = 'minimum_weighted_score';
  evaluate({ input }: EligibilityContext) {
    const { career, weightedScore, weightingStatus, weightingMissingScores = [] } = input;
    if (!career.weights || weightingStatus === 'weights_unavailable' || weightingStatus === 'invalid_weights')
      return notPassed(this.id, 'weights_unavailable', 'weights_unavailable', [
        'Las ponderaciones no están disponibles; no es posible afirmar elegibilidad definitiva.',
      ]);
    const minimum = career.requirements.minimumWeightedScore;
    if (minimum === null) return passed(this.id);
    if (weightedScore !== null)
      return weightedScore >= minimum
        ? passed(this.id)
        : notPassed(this.id, 'failed', 'minimum_weighted_score_not_met', [
            `El puntaje ponderado debe ser al menos ${minimum}.`,
          ]);
    if (weightingMissingScores.length > 0) return evaluateMissing(this.id, weightingMissingScores);
    return notPassed(this.id, 'missing_scores', 'required_score_missing', [
      'Faltan puntajes para calcular el puntaje ponderado.',
    ]);
  }
}

export class MinimumTestScoreRule implements EligibilityRule {
  readonly id = 'minimum_test_scores';
  evaluate({ input, scores }: EligibilityContext): RuleEvaluation {
    const minimums = input.career.requirements.minimumTestScores ?? {};
    const tests = admissionTestIdSchema.options.filter((test) => minimums[test] !== undefined);
    const unscored = evaluateMissing(
      this.id,
      tests.filter((test) => !scores.has(test)),
    );
    const reasons = tests.flatMap((factor) => {
      const minimum = minimums[factor] ?? 0;
      if ((scores.get(factor) ?? minimum) >= minimum) return [];
      const message = `${TEST_NAMES[factor]} exige un puntaje mínimo de ${minimum}.`;
      return { code: 'minimum_test_score_not_met' as const, ruleId: this.id, message, factor };
    });
    return reasons.length > 0 ? { ...unscored, status: 'failed', reasons } : unscored;
  }
}

export class SpecialTestRule implements EligibilityRule {
  readonly id = 'special_test';
  evaluate({ input: { career }, scores }: EligibilityContext): RuleEvaluation {
    const { specialTestRequired, specialTestName } = career.requirements;
    const isRequired = specialTestRequired || career.requiredTests.includes('specialTest');
    if (!isRequired || scores.has('specialTest')) return passed(this.id);
    const message = `Falta ${specialTestName ?? TEST_NAMES.specialTest}.`;
    return {
      ruleId: this.id,
      status: 'missing_scores',
      reasons: [{ code: 'special_test_missing', ruleId: this.id, message, factor: 'specialTest' }],
      missingScores: ['specialTest'],
    };
  }
}

export class InstitutionalRequirementRule implements EligibilityRule {
  readonly id = 'institutional_requirements';
  evaluate({ input }: EligibilityContext) {
    const evidence =
      input.institutionalRequirements ??
      input.career.requirements.additionalRequirements.map((label, index) => ({
        id: `institutional-${index + 1}`,
        label,
        status: 'pending' as const,
      }));
    return evaluationOf(this.id, judge(evidence), 'institutional_requirement');
  }
}

export class SpecialRulesRule implements EligibilityRule {
  readonly id = 'special_rules';
  evaluate({ input }: EligibilityContext) {
    return evaluationOf(this.id, judge(input.specialRules ?? []), 'special_rule');
  }
}

export class PedagogyRule implements EligibilityRule {
  readonly id = 'pedagogy';
  evaluate({ input: { career, pedagogyStrategy }, scores }: EligibilityContext) {
    return pedagogyStrategy
      ? evaluationOf(this.id, pedagogyStrategy.evaluate({ career, scores }), 'pedagogy_requirement')
      : passed(this.id);
  }
}

/** For pedagogy requirements of which the caller already knows whether the student meets them. */
export class ConfigurablePedagogyEligibilityStrategy implements PedagogyEligibilityStrategy {
  constructor(
    readonly version: string,
    readonly requirements: readonly EligibilityEvidence[],
  ) {}

  evaluate() {
    return judge(this.requirements);
  }
}

export const DEFAULT_ELIGIBILITY_RULES: readonly EligibilityRule[] = [
  new RequiredTestRule(),
  new MathM2RequirementRule(),
  new ElectiveRequirementRule(),
  new MinimumAverageRule(),
  new MinimumWeightedScoreRule(),
  new MinimumTestScoreRule(),
  new SpecialTestRule(),
  new InstitutionalRequirementRule(),
  new SpecialRulesRule(),
  new PedagogyRule(),
];

/** Whether a student can apply to a career, and what is in the way. */
export class EligibilityService {
  constructor(private readonly rules = DEFAULT_ELIGIBILITY_RULES) {}

  evaluate(input: EligibilityInput): AdmissionEligibilityResult {
    const context = { input, scores: scoreMap(input.scores) };
    const answers = [...this.rules, ...(input.additionalRules ?? [])].map((rule) => rule.evaluate(context));
    const rulesThat = (status: RuleEvaluation['status']) =>
      answers.filter((answer) => answer.status === status).map(({ ruleId }) => ruleId);
    const missingScores = new Set(answers.flatMap((answer) => answer.missingScores));
    return {
      status: verdictOf(input.career, answers),
      reasons: answers.flatMap(({ reasons }) => reasons),
      missingScores: ADMISSION_SCORE_FACTOR_IDS.filter((factor) => missingScores.has(factor)),
      passedRules: rulesThat('passed'),
      failedRules: rulesThat('failed'),
      ruleVersion: input.pedagogyStrategy
        ? `${ELIGIBILITY_RULE_VERSION}+pedagogy:${input.pedagogyStrategy.version}`
        : ELIGIBILITY_RULE_VERSION,
    };
  }
}
export const eligibilityService = new EligibilityService();

export function scoreMap(scores: readonly WeighedScore[]): ScoreMap {
  const known = new Map<FactorId, number>();
  for (const { factor, value } of scores) if (value !== null && Number.isFinite(value)) known.set(factor, value);
  return known;
}

function verdictOf({ weights }: EligibilityCareer, answers: readonly RuleEvaluation[]): AdmissionEligibilityStatus {
  const some = (status: RuleEvaluation['status']) => answers.some((answer) => answer.status === status);
  if (!weights || some('weights_unavailable')) return 'weights_unavailable';
  if (some('failed')) return 'not_eligible';
  if (some('missing_scores') || answers.some(({ missingScores }) => missingScores.length > 0)) return 'missing_scores';
  return some('pending_information') ? 'pending_information' : 'eligible';
}
