import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-funciones-potencia-exponencial-logaritmica-d18-003',
  stem: 'm2-fun-avanzadas-d18',
  topic: 'Funciones',
  subtopic: 'Sistemas, funciones potencia, exponenciales, logarítmicas y trigonométricas',
  questions: [],
});
