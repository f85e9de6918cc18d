import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-fisica-energia-termodinamica-d14-003',
  stem: 'ciencias-fis-ter-d14',
  topic: 'Física',
  subtopic: 'Energía, termodinámica, ondas y astronomía',
  questions: [],
});
