import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-geometria-angulos-triangulos-001',
  stem: 'm1-geo-angulos-triangulos',
  topic: 'Geometría',
  subtopic: 'Ángulos y triángulos',
  questions: [],
});
