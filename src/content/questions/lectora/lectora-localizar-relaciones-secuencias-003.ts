import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-relaciones-secuencias-003',
  stem: 'lectora-loc-rel-3',
  topic: 'Localizar',
  subtopic: 'Relaciones, secuencias, condiciones y referentes',
  competency: 'Comprensión lectora',
  texts: [],
});
