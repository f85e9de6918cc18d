import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-calculo-polinomios-ecuaciones-002',
  stem: 'm2-cal-polinomios',
  topic: 'Cálculo',
  subtopic: 'Polinomios, ecuaciones e inecuaciones',
  questions: [],
});
