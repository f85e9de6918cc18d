import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-colonia-independencia-d15-001',
  stem: 'historia-his-col-d15',
  topic: 'Historia',
  subtopic: 'Sociedad colonial e independencia de Chile',
  questions: [],
});
