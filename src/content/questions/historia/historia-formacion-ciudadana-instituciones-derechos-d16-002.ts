import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-formacion-ciudadana-instituciones-derechos-d16-002',
  stem: 'historia-fc-ins-d16',
  topic: 'Formación ciudadana',
  subtopic: 'Instituciones, derechos, participación y control democrático',
  questions: [],
});
