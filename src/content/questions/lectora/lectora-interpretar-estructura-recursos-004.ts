import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-estructura-recursos-004',
  stem: 'lectora-int-est-4',
  topic: 'Interpretar',
  subtopic: 'Estructura, recursos discursivos y postura',
  competency: 'Comprensión lectora',
  texts: [],
});
