import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-informacion-funcional-003',
  stem: 'lectora-loc-func-3',
  topic: 'Localizar',
  subtopic: 'Información explícita en textos funcionales',
  competency: 'Comprensión lectora',
  texts: [],
});
