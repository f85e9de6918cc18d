import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-probabilidad-estadistica-descriptiva-001',
  stem: 'm1-prob-estadistica',
  topic: 'Probabilidad',
  subtopic: 'Estadística descriptiva',
  questions: [],
});
