import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-calculo-sucesiones-finanzas-modelos-002',
  stem: 'm2-cal-modelos',
  topic: 'Cálculo',
  subtopic: 'Sucesiones, matemática financiera y modelos',
  questions: [],
});
