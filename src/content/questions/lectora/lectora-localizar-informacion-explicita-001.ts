import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-informacion-explicita-001',
  stem: 'lectora-loc-explicita',
  topic: 'Localizar',
  subtopic: 'Información explícita en textos funcionales',
  competency: 'Comprensión lectora',
  texts: [],
});
