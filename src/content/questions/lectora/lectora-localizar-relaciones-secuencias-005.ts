import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-relaciones-secuencias-005',
  stem: 'lectora-loc-rel-5',
  topic: 'Localizar',
  subtopic: 'Relaciones explícitas, secuencias, referentes y alcance',
  competency: 'Comprensión lectora',
  texts: [],
});
