import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-quimica-estequiometria-electroquimica-d13-002',
  stem: 'ciencias-qui-est-d13',
  topic: 'Química',
  subtopic: 'Estequiometría, termoquímica, electroquímica y propiedades',
  questions: [],
});
