import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-estructura-recursos-005',
  stem: 'lectora-int-est-5',
  topic: 'Interpretar',
  subtopic: 'Estructura, estrategias discursivas, concesiones y postura',
  competency: 'Comprensión lectora',
  texts: [],
});
