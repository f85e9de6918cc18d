import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-estructura-lenguaje-001',
  stem: 'lectora-int-estructura',
  topic: 'Interpretar',
  subtopic: 'Estructura, lenguaje figurado y postura',
  competency: 'Comprensión lectora',
  texts: [],
});
