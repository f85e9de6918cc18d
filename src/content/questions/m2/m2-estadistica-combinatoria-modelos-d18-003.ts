import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-estadistica-combinatoria-modelos-d18-003',
  stem: 'm2-est-modelos-d18',
  topic: 'Estadística',
  subtopic: 'Combinatoria, modelos binomiales y distribución normal',
  questions: [],
});
