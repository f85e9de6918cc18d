import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-economia-mercados-macroeconomia-d16-002',
  stem: 'historia-eco-int-d16',
  topic: 'Economía',
  subtopic: 'Mercados, macroeconomía, trabajo, comercio y finanzas',
  questions: [],
});
