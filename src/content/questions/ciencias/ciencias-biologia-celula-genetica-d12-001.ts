import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-biologia-celula-genetica-d12-001',
  stem: 'ciencias-bio-cel-d12',
  topic: 'Biología',
  subtopic: 'Célula, genética y metabolismo',
  questions: [],
});
