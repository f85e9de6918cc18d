import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-formacion-ciudadana-participacion-medios-d15-001',
  stem: 'historia-fc-par-d15',
  topic: 'Formación ciudadana',
  subtopic: 'Participación, medios, pluralismo y convivencia',
  questions: [],
});
