import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-economia-macroeconomia-trabajo-d15-001',
  stem: 'historia-eco-mac-d15',
  topic: 'Economía',
  subtopic: 'Macroeconomía, trabajo, finanzas y políticas públicas',
  questions: [],
});
