import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-informacion-funcional-004',
  stem: 'lectora-loc-func-4',
  topic: 'Localizar',
  subtopic: 'Información funcional, condiciones y restricciones',
  competency: 'Comprensión lectora',
  texts: [],
});
