import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-probabilidad-reglas-eventos-d17-003',
  stem: 'm1-prob-eventos-d17',
  topic: 'Probabilidad',
  subtopic: 'Reglas de probabilidad, conteo y eventos',
  questions: [],
});
