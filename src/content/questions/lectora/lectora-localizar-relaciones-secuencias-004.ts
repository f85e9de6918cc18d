import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-relaciones-secuencias-004',
  stem: 'lectora-loc-rel-4',
  topic: 'Localizar',
  subtopic: 'Relaciones, secuencias, referentes y alcance',
  competency: 'Comprensión lectora',
  texts: [],
});
