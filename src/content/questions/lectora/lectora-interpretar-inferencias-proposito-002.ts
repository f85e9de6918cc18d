import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-inferencias-proposito-002',
  stem: 'lectora-int-infer-2',
  topic: 'Interpretar',
  subtopic: 'Inferencias, propósito, símbolos y sentido global',
  competency: 'Comprensión lectora',
  texts: [],
});
