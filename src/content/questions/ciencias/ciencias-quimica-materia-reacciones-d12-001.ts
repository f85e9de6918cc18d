import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-quimica-materia-reacciones-d12-001',
  stem: 'ciencias-qui-mat-d12',
  topic: 'Química',
  subtopic: 'Estructura, enlace, reacciones y soluciones',
  questions: [],
});
