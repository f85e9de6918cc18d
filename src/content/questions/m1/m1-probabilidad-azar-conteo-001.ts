import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-probabilidad-azar-conteo-001',
  stem: 'm1-prob-azar-conteo',
  topic: 'Probabilidad',
  subtopic: 'Probabilidad y conteo',
  questions: [],
});
