import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-biologia-fisiologia-ecologia-d12-001',
  stem: 'ciencias-bio-fis-d12',
  topic: 'Biología',
  subtopic: 'Fisiología, ecología y evolución',
  questions: [],
});
