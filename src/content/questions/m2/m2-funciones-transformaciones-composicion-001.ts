import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-funciones-transformaciones-composicion-001',
  stem: 'm2-fun-transformaciones',
  topic: 'Funciones',
  subtopic: 'Transformaciones, composición e inversas',
  questions: [],
});
