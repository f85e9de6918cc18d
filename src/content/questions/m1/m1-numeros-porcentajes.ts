import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-porcentajes',
  stem: 'm1-num-porcentaje',
  topic: 'Números',
  subtopic: 'Porcentajes',
  questions: [],
});
