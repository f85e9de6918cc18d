import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-economia-mercados-agentes-d15-001',
  stem: 'historia-eco-mer-d15',
  topic: 'Economía',
  subtopic: 'Escasez, agentes, oferta, demanda y fallas de mercado',
  questions: [],
});
