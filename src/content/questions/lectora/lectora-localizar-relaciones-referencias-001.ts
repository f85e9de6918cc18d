import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-relaciones-referencias-001',
  stem: 'lectora-loc-relaciones',
  topic: 'Localizar',
  subtopic: 'Relaciones, secuencias y referentes',
  competency: 'Comprensión lectora',
  texts: [],
});
