import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-evaluar-evidencia-fuentes-002',
  stem: 'lectora-eval-evid-2',
  topic: 'Evaluar',
  subtopic: 'Evidencia, credibilidad, sesgos y calidad de fuentes',
  competency: 'Comprensión lectora',
  texts: [],
});
