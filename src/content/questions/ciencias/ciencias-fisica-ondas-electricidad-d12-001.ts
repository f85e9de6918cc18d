import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-fisica-ondas-electricidad-d12-001',
  stem: 'ciencias-fis-ond-d12',
  topic: 'Física',
  subtopic: 'Ondas, electricidad, fluidos y calor',
  questions: [],
});
