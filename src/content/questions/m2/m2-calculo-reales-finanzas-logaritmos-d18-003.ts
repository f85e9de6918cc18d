import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-calculo-reales-finanzas-logaritmos-d18-003',
  stem: 'm2-cal-finanzas-d18',
  topic: 'Cálculo',
  subtopic: 'Números reales, logaritmos, sucesiones y matemática financiera',
  questions: [],
});
