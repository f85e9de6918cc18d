import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'historia-siglos-xix-xx-d15-001',
  stem: 'historia-his-mod-d15',
  topic: 'Historia',
  subtopic: 'Chile y el mundo en los siglos XIX y XX',
  questions: [],
});
