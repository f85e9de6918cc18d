import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-biologia-fisiologia-ecologia-d13-002',
  stem: 'ciencias-bio-eco-d13',
  topic: 'Biología',
  subtopic: 'Fisiología humana, inmunidad, ecología y evolución',
  questions: [],
});
