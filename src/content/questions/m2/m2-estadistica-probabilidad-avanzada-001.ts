import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-estadistica-probabilidad-avanzada-001',
  stem: 'm2-est-prob-avanzada',
  topic: 'Estadística',
  subtopic: 'Estadística y probabilidad avanzada',
  questions: [],
});
