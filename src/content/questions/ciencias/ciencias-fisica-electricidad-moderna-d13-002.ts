import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-fisica-electricidad-moderna-d13-002',
  stem: 'ciencias-fis-ele-d13',
  topic: 'Física',
  subtopic: 'Electricidad, electromagnetismo y física moderna',
  questions: [],
});
