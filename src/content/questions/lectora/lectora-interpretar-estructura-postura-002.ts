import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-estructura-postura-002',
  stem: 'lectora-int-estr-2',
  topic: 'Interpretar',
  subtopic: 'Estructura, estrategias discursivas y postura',
  competency: 'Comprensión lectora',
  texts: [],
});
