import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-geometria-rectas-circunferencia-esfera-d18-003',
  stem: 'm2-geo-metrica-d18',
  topic: 'Geometría',
  subtopic: 'Rectas, circunferencia, homotecia, trigonometría y esfera',
  questions: [],
});
