import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm1-geometria-areas-volumenes-001',
  stem: 'm1-geo-areas-volumenes',
  topic: 'Geometría',
  subtopic: 'Áreas y volúmenes',
  questions: [],
});
