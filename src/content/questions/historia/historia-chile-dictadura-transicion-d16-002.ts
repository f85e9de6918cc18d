import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-chile-dictadura-transicion-d16-002',
  stem: 'historia-his-rec-d16',
  topic: 'Historia',
  subtopic: 'Chile en el siglo XX reciente, dictadura y transición',
  questions: [],
});
