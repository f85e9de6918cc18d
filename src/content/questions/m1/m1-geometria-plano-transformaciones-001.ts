import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-geometria-plano-transformaciones-001',
  stem: 'm1-geo-plano-transformaciones',
  topic: 'Geometría',
  subtopic: 'Plano cartesiano y transformaciones',
  questions: [],
});
