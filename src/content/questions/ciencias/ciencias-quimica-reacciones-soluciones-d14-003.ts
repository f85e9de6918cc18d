import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-quimica-reacciones-soluciones-d14-003',
  stem: 'ciencias-qui-rea-d14',
  topic: 'Química',
  subtopic: 'Reacciones, soluciones, equilibrio y electroquímica',
  questions: [],
});
