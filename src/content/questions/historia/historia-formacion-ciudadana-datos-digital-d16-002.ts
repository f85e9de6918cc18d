import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-formacion-ciudadana-datos-digital-d16-002',
  stem: 'historia-fc-dig-d16',
  topic: 'Formación ciudadana',
  subtopic: 'Convivencia, datos, accesibilidad y ciudadanía digital',
  questions: [],
});
