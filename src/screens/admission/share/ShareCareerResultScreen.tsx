import { type RouteProp, useRoute } from '@react-navigation/native';
import type { RootStackParamList } from '#/routes/routeParams';
import { CareerShare } from './CareerShare';
import { ExamShare } from './ExamShare';

/** A picture of how far the student has come, or of how an exam went. */
export function ShareCareerResultScreen() {
  const params = useRoute<RouteProp<RootStackParamList, 'ShareCareerResult'>>().params ?? {};
  return params.content === 'exam' ? <ExamShare {...params} /> : <CareerShare {...params} />;
}
