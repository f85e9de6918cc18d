interface Category {
  title: string;
  description: string;
  /** Local notices are made by the app, remote ones come as push messages. */
  source: 'local' | 'remote';
  isOnByDefault: boolean;
}

const categories = {
  study_reminder: {
    title: 'Recordatorios de estudio',
    description: 'Dos avisos diarios para retomar tu plan y seguir avanzando.',
    source: 'local',
    isOnByDefault: true,
  },
  streak_risk: {
    title: 'Racha en riesgo',
    description: 'Te avisaremos si aún no completas actividad válida.',
    source: 'local',
    isOnByDefault: false,
  },
  daily_plan_pending: {
    title: 'Plan diario pendiente',
    description: 'Resumen de actividades que quedan para hoy.',
    source: 'local',
    isOnByDefault: false,
  },
  achievement_unlocked: {
    title: 'Nuevos logros',
    description: 'Celebraremos los hitos que desbloquees.',
    source: 'local',
    isOnByDefault: false,
  },
  exam_recommended: {
    title: 'Simulacro recomendado',
    description: 'Sugerencias oportunas para medir tu avance.',
    source: 'local',
    isOnByDefault: false,
  },
  admission_dataset_updated: {
    title: 'Actualizaciones de admisión',
    description: 'Te avisaremos cuando haya datos oficiales para revisar y comparar.',
    source: 'local',
    isOnByDefault: false,
  },
  admission_weighting_updated: {
    title: 'Ponderación actualizada',
    description: 'Te avisaremos cuando guardes o modifiques una ponderación personalizada.',
    source: 'local',
    isOnByDefault: false,
  },
  admission_goal_reached: {
    title: 'Meta de carrera alcanzada',
    description: 'Te avisaremos cuando una proyección alcance la meta configurada.',
    source: 'local',
    isOnByDefault: false,
  },
  admission_reference_near: {
    title: 'Carrera cerca de la referencia',
    description: 'Te avisaremos cuando una proyección se acerque a tu referencia o meta.',
    source: 'local',
    isOnByDefault: false,
  },
  admission_official_weights_available: {
    title: 'Ponderaciones oficiales disponibles',
    description: 'Te avisaremos cuando un dataset oficial permita comparar tus configuraciones.',
    source: 'local',
    isOnByDefault: false,
  },
  important_notice: {
    title: 'Avisos importantes',
    description: 'Información relevante sobre Quillora.',
    source: 'remote',
    isOnByDefault: true,
  },
  content_update: {
    title: 'Actualizaciones de contenido',
    description: 'Nuevas preguntas, temas y mejoras disponibles.',
    source: 'remote',
    isOnByDefault: false,
  },
  question_report_response: {
    title: 'Respuestas a reportes',
    description: 'Resultado de la revisión de preguntas reportadas.',
    source: 'remote',
    isOnByDefault: true,
  },
} as const satisfies Record<string, Category>;

export type NotificationCategory = keyof typeof categories;

/** In the order in which screens show them. */
export const notificationCategories = Object.keys(categories) as NotificationCategory[];

const categoriesFrom = (source: Category['source']) =>
  notificationCategories.filter((name) => categories[name].source === source);
export const REMOTE_NOTIFICATION_CATEGORIES = categoriesFrom('remote');
export const LOCAL_NOTIFICATION_CATEGORIES = categoriesFrom('local');

export const ofEachCategory = <T>(choose: (category: Category) => T) =>
  Object.fromEntries(notificationCategories.map((name) => [name, choose(categories[name])])) as Record<
    NotificationCategory,
    T
  >;

export const notificationCategoryLabels = ofEachCategory(({ title, description }) => ({ title, description }));
export const defaultNotificationPreferences = ofEachCategory(({ isOnByDefault }) => isOnByDefault);
