import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'lectora-evaluar-argumentos-fuentes-001',
  stem: 'lectora-eval-argumentos',
  topic: 'Evaluar',
  subtopic: 'Calidad de argumentos, evidencia y fuentes',
  competency: 'Comprensión lectora',
  texts: [],
});
