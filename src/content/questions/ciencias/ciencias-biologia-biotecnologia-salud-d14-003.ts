import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-biologia-biotecnologia-salud-d14-003',
  stem: 'ciencias-bio-bio-d14',
  topic: 'Biología',
  subtopic: 'Biotecnología, microbiología, inmunidad y salud',
  questions: [],
});
