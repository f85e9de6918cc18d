import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-estadistica-probabilidad-normal-002',
  stem: 'm2-est-normal',
  topic: 'Estadística',
  subtopic: 'Probabilidad, modelo binomial y distribución normal',
  questions: [],
});
