import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-interpretar-inferencias-sentido-003',
  stem: 'lectora-int-inf-3',
  topic: 'Interpretar',
  subtopic: 'Inferencias, sentido global y relaciones de significado',
  competency: 'Comprensión lectora',
  texts: [],
});
