import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-localizar-informacion-funcional-005',
  stem: 'lectora-loc-func-5',
  topic: 'Localizar',
  subtopic: 'Información funcional, condiciones, excepciones y procedimientos',
  competency: 'Comprensión lectora',
  texts: [],
});
