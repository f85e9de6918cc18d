import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-inferencias-sentido-004',
  stem: 'lectora-int-inf-4',
  topic: 'Interpretar',
  subtopic: 'Inferencias, símbolos, propósito y sentido global',
  competency: 'Comprensión lectora',
  texts: [],
});
