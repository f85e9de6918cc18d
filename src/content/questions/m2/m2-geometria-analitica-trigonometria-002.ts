import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-geometria-analitica-trigonometria-002',
  stem: 'm2-geo-analitica',
  topic: 'Geometría',
  subtopic: 'Geometría analítica, trigonometría y cuerpos',
  questions: [],
});
