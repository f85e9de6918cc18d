import { clock } from '#/core/clock';
import { clamp } from '#/core/numbers';
import type { AppIconName } from '#/ui/AppIcon';

export interface AchievementEvidence {
  completedPractices: number;
  correctAnswers: number;
  totalAnswers: number;
  currentStreak: number;
  completedExams: number;
  estimatedScoreImprovement: number;
  masteredTopics: number;
}

export interface AchievementDefinition {
  id: string;
  title: string;
  description: string;
  icon: AppIconName;
  thresholdLabel: string;
}

export interface AchievementProgress extends AchievementDefinition {
  unlocked: boolean;
  progress: number;
  target: number;
  unlockedAt?: string;
}

type Row = [
  id: string,
  icon: AppIconName,
  counter: keyof AchievementEvidence,
  threshold: number,
  thresholdLabel: string,
  title: string,
  description: string,
];

/** In the order in which screens show them. */
// biome-ignore format: a table is read by its columns
const rows: Row[] = [
  ['first-practice',        'practice', 'completedPractices',        1,    '1 práctica',      'Primera práctica',         'Completaste tu primera práctica.'],
  ['practice-5',            'practice', 'completedPractices',        5,    '5 prácticas',     'Calentando motores',       'Completaste cinco prácticas y ya tomaste ritmo.'],
  ['practice-10',           'calendar', 'completedPractices',        10,   '10 prácticas',    'Ritmo de estudio',         'Llegaste a diez prácticas completadas.'],
  ['practice-25',           'flag',     'completedPractices',        25,   '25 prácticas',    'Entrenamiento serio',      'Acumulaste veinticinco prácticas en tu preparación.'],
  ['practice-50',           'crown',    'completedPractices',        50,   '50 prácticas',    'Disciplina de acero',      'Completaste cincuenta prácticas sin perder el foco.'],
  ['first-correct',         'check',    'correctAnswers',            1,    '1 correcta',      'Primera correcta',         'Respondiste correctamente por primera vez.'],
  ['correct-10',            'check',    'correctAnswers',            10,   '10 correctas',    'Buena puntería',           'Sumaste diez respuestas correctas.'],
  ['correct-50',            'sparkles', 'correctAnswers',            50,   '50 correctas',    'Lápiz afilado',            'Alcanzaste cincuenta respuestas correctas.'],
  ['correct-100',           'progress', 'correctAnswers',            100,  '100 correctas',   'Centena brillante',        'Conseguiste cien respuestas correctas.'],
  ['correct-250',           'crown',    'correctAnswers',            250,  '250 correctas',   'Mente precisa',            'Tu preparación ya suma 250 respuestas correctas.'],
  ['questions-10',          'practice', 'totalAnswers',              10,   '10 preguntas',    '10 preguntas',             'Ya respondiste 10 preguntas.'],
  ['questions-50',          'practice', 'totalAnswers',              50,   '50 preguntas',    '50 preguntas',             'Tu constancia ya suma 50 respuestas.'],
  ['questions-100',         'sparkles', 'totalAnswers',              100,  '100 preguntas',   '100 preguntas',            'Alcanzaste cien preguntas respondidas.'],
  ['questions-250',         'practice', 'totalAnswers',              250,  '250 preguntas',   'Cuaderno incansable',      'Resolviste 250 preguntas en tu camino a la PAES.'],
  ['questions-500',         'crown',    'totalAnswers',              500,  '500 preguntas',   '500 preguntas',            'Construiste una preparación extraordinaria.'],
  ['questions-1000',        'flag',     'totalAnswers',              1000, '1.000 preguntas', 'Kilómetro académico',      'Cruzaste la barrera de mil preguntas respondidas.'],
  ['questions-2500',        'crown',    'totalAnswers',              2500, '2.500 preguntas', 'Maratón PAES',             'Completaste 2.500 preguntas: una preparación monumental.'],
  ['streak-3',              'flame',    'currentStreak',             3,    '3 días',          'Chispa encendida',         'Estudiaste durante tres días consecutivos.'],
  ['first-week',            'flame',    'currentStreak',             7,    '7 días',          'Primera semana seguida',   'Estudiaste durante siete días consecutivos.'],
  ['streak-14',             'flame',    'currentStreak',             14,   '14 días',         'Fuego constante',          'Mantuviste una racha de dos semanas completas.'],
  ['streak-30',             'calendar', 'currentStreak',             30,   '30 días',         'Mes imparable',            'Estudiaste treinta días seguidos.'],
  ['streak-100',            'crown',    'currentStreak',             100,  '100 días',        'Leyenda de la constancia', 'Lograste una racha extraordinaria de cien días.'],
  ['first-exam',            'exam',     'completedExams',            1,    '1 simulacro',     'Primer simulacro',         'Completaste tu primer simulacro.'],
  ['exams-5',               'exam',     'completedExams',            5,    '5 simulacros',    'Ensayo sin miedo',         'Completaste cinco simulacros PAES.'],
  ['exams-10',              'clock',    'completedExams',            10,   '10 simulacros',   'Bajo presión',             'Ya enfrentaste diez simulacros completos.'],
  ['exams-25',              'crown',    'completedExams',            25,   '25 simulacros',   'Veterano de ensayos',      'Completaste veinticinco simulacros PAES.'],
  ['score-improvement-50',  'progress', 'estimatedScoreImprovement', 50,   '+50 puntos',      'Subiste 50 puntos',        'Tu puntaje estimado mejoró al menos 50 puntos.'],
  ['score-improvement-100', 'progress', 'estimatedScoreImprovement', 100,  '+100 puntos',     'Salto de tres cifras',     'Tu puntaje estimado mejoró al menos cien puntos.'],
  ['master-topic',          'crown',    'masteredTopics',            1,    '1 tema',          'Tema dominado',            'Dominaste tu primer tema de estudio.'],
  ['master-topics-5',       'sparkles', 'masteredTopics',            5,    '5 temas',         'Mapa del conocimiento',    'Dominaste cinco temas distintos de estudio.'],
];

export const ACHIEVEMENT_DEFINITIONS: readonly AchievementDefinition[] = rows.map(
  ([id, icon, , , thresholdLabel, title, description]) => ({ id, title, description, icon, thresholdLabel }),
);

/** The first achievement that wasn't celebrated yet. Skips ids that this version of the app doesn't know. */
export const nextToCelebrate = (pendingAchievementIds: readonly string[]): AchievementDefinition | undefined =>
  pendingAchievementIds
    .map((id) => ACHIEVEMENT_DEFINITIONS.find((definition) => definition.id === id))
    .find((definition) => definition !== undefined);

export class AchievementService {
  /** An unlocked achievement stays unlocked, even if its counter falls later. */
  evaluate(
    evidence: AchievementEvidence,
    unlockedAchievements: Readonly<Record<string, string>> = {},
    now = clock.nowIso(),
  ): AchievementProgress[] {
    return ACHIEVEMENT_DEFINITIONS.map((definition, index) => {
      const [, , counter, target] = rows[index] as Row;
      const value = evidence[counter];
      const recordedAt = unlockedAchievements[definition.id];
      const unlocked = value >= target || Boolean(recordedAt);
      return {
        ...definition,
        unlocked,
        progress: clamp(value, 0, target),
        target,
        ...(unlocked && { unlockedAt: recordedAt || now }),
      };
    });
  }

  newlyUnlocked(
    evidence: AchievementEvidence,
    unlockedAchievements: Readonly<Record<string, string>> = {},
    now = clock.nowIso(),
  ): AchievementProgress[] {
    return this.evaluate(evidence, unlockedAchievements, now).filter(
      ({ id, unlocked }) => unlocked && !unlockedAchievements[id],
    );
  }
}

export const achievementService = new AchievementService();
