import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-geometria-circulos-cuerpos-d17-003',
  stem: 'm1-geo-cuerpos-d17',
  topic: 'Geometría',
  subtopic: 'Círculos, cuerpos, escala y transformaciones',
  questions: [],
});
