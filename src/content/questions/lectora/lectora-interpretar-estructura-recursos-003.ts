import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-estructura-recursos-003',
  stem: 'lectora-int-est-3',
  topic: 'Interpretar',
  subtopic: 'Estructura, recursos expresivos y postura',
  competency: 'Comprensión lectora',
  texts: [],
});
