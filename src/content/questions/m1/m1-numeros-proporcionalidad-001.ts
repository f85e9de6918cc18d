import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-proporcionalidad-001',
  stem: 'm1-num-proporcionalidad',
  topic: 'Números',
  subtopic: 'Proporcionalidad',
  questions: [],
});
