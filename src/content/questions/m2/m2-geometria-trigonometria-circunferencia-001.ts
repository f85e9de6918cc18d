import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-geometria-trigonometria-circunferencia-001',
  stem: 'm2-geo-trig-circ',
  topic: 'Geometría',
  subtopic: 'Trigonometría y circunferencia',
  questions: [],
});
