import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'ciencias-quimica-organica-equilibrio-d13-002',
  stem: 'ciencias-qui-org-d13',
  topic: 'Química',
  subtopic: 'Química orgánica, gases, soluciones y equilibrio',
  questions: [],
});
