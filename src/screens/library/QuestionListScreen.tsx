import { type RouteProp, useRoute } from '@react-navigation/native';
import type { RootStackParamList } from '#/routes/routeParams';
import { FailedQuestions } from './FailedQuestions';
import { SavedQuestions } from './SavedQuestions';

export function QuestionListScreen() {
  const { name } = useRoute<RouteProp<RootStackParamList, 'FailedQuestions' | 'BookmarkedQuestions'>>();
  return name === 'FailedQuestions' ? <FailedQuestions /> : <SavedQuestions />;
}
