import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-mundo-america-latina-siglo-xx-d16-002',
  stem: 'historia-his-xx-d16',
  topic: 'Historia',
  subtopic: 'Historia mundial y latinoamericana del siglo XX',
  questions: [],
});
