import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-formacion-ciudadana-democracia-derechos-d15-001',
  stem: 'historia-fc-dem-d15',
  topic: 'Formación ciudadana',
  subtopic: 'Democracia, Estado de derecho e instituciones',
  questions: [],
});
