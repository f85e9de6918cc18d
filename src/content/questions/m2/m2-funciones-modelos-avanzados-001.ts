import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-funciones-modelos-avanzados-001',
  stem: 'm2-fun-modelos',
  topic: 'Funciones',
  subtopic: 'Funciones y modelos avanzados',
  questions: [],
});
