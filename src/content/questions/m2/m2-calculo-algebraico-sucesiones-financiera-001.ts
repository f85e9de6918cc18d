import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-calculo-algebraico-sucesiones-financiera-001',
  stem: 'm2-cal-algebra-sucesiones',
  topic: 'Cálculo',
  subtopic: 'Cálculo algebraico, sucesiones y matemática financiera',
  questions: [],
});
