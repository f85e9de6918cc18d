import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-inferencias-sentido-005',
  stem: 'lectora-int-inf-5',
  topic: 'Interpretar',
  subtopic: 'Inferencias, símbolos, caracterización y sentido global',
  competency: 'Comprensión lectora',
  texts: [],
});
