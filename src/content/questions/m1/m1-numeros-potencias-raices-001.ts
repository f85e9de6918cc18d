import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-potencias-raices-001',
  stem: 'm1-num-potencias-raices',
  topic: 'Números',
  subtopic: 'Potencias y raíces',
  questions: [],
});
