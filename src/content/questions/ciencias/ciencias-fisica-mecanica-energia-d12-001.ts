import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-fisica-mecanica-energia-d12-001',
  stem: 'ciencias-fis-mec-d12',
  topic: 'Física',
  subtopic: 'Mecánica, energía y movimiento',
  questions: [],
});
