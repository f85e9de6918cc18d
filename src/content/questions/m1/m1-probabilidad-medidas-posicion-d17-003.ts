import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-probabilidad-medidas-posicion-d17-003',
  stem: 'm1-prob-posicion-d17',
  topic: 'Probabilidad',
  subtopic: 'Representación de datos y medidas de posición',
  questions: [],
});
