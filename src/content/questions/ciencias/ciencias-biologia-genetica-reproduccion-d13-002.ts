import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-biologia-genetica-reproduccion-d13-002',
  stem: 'ciencias-bio-gen-d13',
  topic: 'Biología',
  subtopic: 'Genética molecular, reproducción y división celular',
  questions: [],
});
