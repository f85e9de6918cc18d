import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-datos-condiciones-002',
  stem: 'lectora-loc-datos-2',
  topic: 'Localizar',
  subtopic: 'Datos, condiciones y excepciones en textos funcionales',
  competency: 'Comprensión lectora',
  texts: [],
});
