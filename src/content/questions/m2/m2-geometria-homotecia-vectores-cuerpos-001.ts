import { expandBlock } from '../authoring';

export default expandBlock({
  id: 'm2-geometria-homotecia-vectores-cuerpos-001',
  stem: 'm2-geo-hom-vector',
  topic: 'Geometría',
  subtopic: 'Homotecia, vectores y cuerpos geométricos',
  questions: [],
});
