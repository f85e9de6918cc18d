import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-porcentajes-001',
  stem: 'm1-num-porcentaje',
  topic: 'Números',
  subtopic: 'Porcentajes',
  questions: [],
});
