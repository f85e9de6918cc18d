import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-chile-siglo-xix-d16-002',
  stem: 'historia-his-xix-d16',
  topic: 'Historia',
  subtopic: 'Construcción estatal, economía y sociedad chilena del siglo XIX',
  questions: [],
});
