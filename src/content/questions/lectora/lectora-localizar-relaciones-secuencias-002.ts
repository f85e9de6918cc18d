import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-relaciones-secuencias-002',
  stem: 'lectora-loc-rel-2',
  topic: 'Localizar',
  subtopic: 'Relaciones, secuencias, contrastes y referentes',
  competency: 'Comprensión lectora',
  texts: [],
});
