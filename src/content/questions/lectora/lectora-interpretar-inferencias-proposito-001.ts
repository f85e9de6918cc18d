import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-inferencias-proposito-001',
  stem: 'lectora-int-inferencias',
  topic: 'Interpretar',
  subtopic: 'Inferencias, propósito y sentido global',
  competency: 'Comprensión lectora',
  texts: [],
});
