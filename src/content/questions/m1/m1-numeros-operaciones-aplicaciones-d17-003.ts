import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-numeros-operaciones-aplicaciones-d17-003',
  stem: 'm1-num-aplicaciones-d17',
  topic: 'Números',
  subtopic: 'Operaciones, potencias, porcentajes y proporcionalidad',
  questions: [],
});
