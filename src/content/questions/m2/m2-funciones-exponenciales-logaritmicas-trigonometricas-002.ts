import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-funciones-exponenciales-logaritmicas-trigonometricas-002',
  stem: 'm2-fun-exp-log-trig',
  topic: 'Funciones',
  subtopic: 'Funciones exponenciales, logarítmicas y trigonométricas',
  questions: [],
});
