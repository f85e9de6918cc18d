import { expandBlock } from '../authoring';

const AUTHOR = 'editorial-quillora';
const WRITTEN = '2026-07-14T00:00:00.000Z';

const draft = expandBlock({
  id: 'm1-numeros-porcentajes',
  stem: 'm1-num-porcentaje',
  topic: 'Números',
  subtopic: 'Porcentajes',
  questions: [
    {
      seconds: 90,
      competency: 'Resolución de problemas',
      skill: 'Aplicar',
      tags: ['porcentajes', 'variación porcentual'],
      key: 'B',
      ask: 'El gasto mensual en electricidad de una familia de Penco bajó de 80 000 a 68 000 pesos. ¿En qué porcentaje disminuyó?',
      right: '15 %',
      wrong: ['12 %', '18 %', '85 %'],
      why: 'El gasto disminuyó 80 000 − 68 000 = 12 000. Esa diferencia, dividida por el gasto inicial, es 0,15, es decir, 15 %.',
      hint: 'Calcula la diferencia y luego compárala con el gasto inicial.',
      proof: 'La diferencia es 12 000 y, dividida por 80 000, da 0,15, que corresponde al 15 %.',
    },
  ],
});

/** Written before the rest of the bank: its editorial record is its own. */
export default {
  ...draft,
  provenance: { ...draft.provenance, notes: 'Pregunta original creada para validar el flujo editorial.' },
  questions: draft.questions.map((question) => ({
    ...question,
    internalSource: 'quillora-original-v1',
    status: 'reviewed',
    createdAt: WRITTEN,
    updatedAt: WRITTEN,
    academicValidation: {
      ...question.academicValidation,
      authorId: AUTHOR,
      confidenceLevel: 'high',
      changeHistory: question.academicValidation.changeHistory.map((change) => ({
        ...change,
        changedAt: WRITTEN,
        changedBy: AUTHOR,
        summary: 'Creación original para el flujo editorial interno.',
      })),
    },
  })),
};
