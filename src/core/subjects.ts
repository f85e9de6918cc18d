import { subjectColors } from '#/theme/colors';

/** In the order in which every screen shows them. */
export const subjectIds = ['m1', 'm2', 'lectora', 'ciencias', 'historia'] as const;
export type SubjectId = (typeof subjectIds)[number];

export interface Subject {
  id: SubjectId;
  name: string;
  shortName: string;
  /** Follows the colour scheme: read it where it is drawn. */
  readonly color: string;
  readonly softColor: string;
  topics: readonly string[];
}

const subject = (id: SubjectId, name: string, shortName: string, topics: readonly string[]): Subject => ({
  id,
  name,
  shortName,
  topics,
  get color() {
    return subjectColors[id].base;
  },
  get softColor() {
    return subjectColors[id].soft;
  },
});

export const subjects: readonly Subject[] = [
  subject('m1', 'Matemática M1', 'M1', ['Números', 'Álgebra', 'Geometría', 'Probabilidad']),
  subject('m2', 'Matemática M2', 'M2', ['Funciones', 'Cálculo', 'Geometría', 'Estadística']),
  subject('lectora', 'Competencia Lectora', 'CL', ['Localizar', 'Interpretar', 'Evaluar']),
  subject('ciencias', 'Ciencias', 'CN', ['Biología', 'Física', 'Química']),
  subject('historia', 'Historia y Cs. Sociales', 'HC', ['Historia', 'Formación ciudadana', 'Economía']),
];

export function subjectById(id: string): Subject {
  const found = subjects.find((one) => one.id === id);
  if (!found) throw new Error(`Asignatura desconocida: ${id}`);
  return found;
}
