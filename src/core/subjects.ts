import { subjectColors } from '#/theme/colors';

/** In the order in which screens show them. */
export const subjectIds = ['m1', 'm2', 'lectora', 'ciencias', 'historia'] as const;
export type SubjectId = (typeof subjectIds)[number];

export interface Subject {
  id: SubjectId;
  name: string;
  shortName: string;
  /** Changes with the colour scheme: read it in each render, don't keep it. */
  readonly color: string;
  readonly softColor: string;
  topics: readonly string[];
}

const table: Record<SubjectId, Pick<Subject, 'name' | 'shortName' | 'topics'>> = {
  m1: { name: 'Matemática M1', shortName: 'M1', topics: ['Números', 'Álgebra', 'Geometría', 'Probabilidad'] },
  m2: { name: 'Matemática M2', shortName: 'M2', topics: ['Funciones', 'Cálculo', 'Geometría', 'Estadística'] },
  lectora: { name: 'Competencia Lectora', shortName: 'CL', topics: ['Localizar', 'Interpretar', 'Evaluar'] },
  ciencias: { name: 'Ciencias', shortName: 'CN', topics: ['Biología', 'Física', 'Química'] },
  historia: {
    name: 'Historia y Cs. Sociales',
    shortName: 'HC',
    topics: ['Historia', 'Formación ciudadana', 'Economía'],
  },
};

export const subjects: readonly Subject[] = subjectIds.map((id) => ({
  id,
  ...table[id],
  get color() {
    return subjectColors[id].base;
  },
  get softColor() {
    return subjectColors[id].soft;
  },
}));

export function subjectById(id: string): Subject {
  const found = subjects.find((one) => one.id === id);
  if (!found) throw new Error(`Asignatura desconocida: ${id}`);
  return found;
}
