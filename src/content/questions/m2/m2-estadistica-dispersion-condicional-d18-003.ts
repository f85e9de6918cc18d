import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-estadistica-dispersion-condicional-d18-003',
  stem: 'm2-est-condicional-d18',
  topic: 'Estadística',
  subtopic: 'Medidas de dispersión y probabilidad condicional',
  questions: [],
});
