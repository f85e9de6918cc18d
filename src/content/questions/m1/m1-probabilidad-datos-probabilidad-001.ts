import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-probabilidad-datos-probabilidad-001',
  stem: 'm1-prob-datos',
  topic: 'Probabilidad',
  subtopic: 'Datos y probabilidad',
  questions: [],
});
