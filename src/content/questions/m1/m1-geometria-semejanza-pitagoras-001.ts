import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-geometria-semejanza-pitagoras-001',
  stem: 'm1-geo-semejanza-pitagoras',
  topic: 'Geometría',
  subtopic: 'Semejanza y teorema de Pitágoras',
  questions: [],
});
