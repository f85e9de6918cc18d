import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-enteros-racionales-001',
  stem: 'm1-num-enteros-racionales',
  topic: 'Números',
  subtopic: 'Números enteros y racionales',
  questions: [],
});
