/** The way to a practice, for other rooms. What the app opens with is imported from its own file. */
export { selectPracticeQuestionIds } from '#/study/practice/practiceQuestionSelection';
export { buildPracticeSubjects, filterPracticeQuestions } from '#/study/practice/practiceSubjects';
export { buildRecommendedPractice } from '#/study/practice/recommendedPractice';
export { PracticeFilters, practiceFilterOptions } from './hub/PracticeFilters';
export { PracticeScreen } from './hub/PracticeScreen';
export { PracticeSessionLauncherScreen } from './hub/PracticeSessionLauncherScreen';
export { PracticeSetupScreen } from './hub/PracticeSetupScreen';
export { QueuedTopicPracticeCard } from './hub/QueuedTopicPracticeCard';
export { SubjectDetailsScreen } from './hub/SubjectDetailsScreen';
export { SubjectPracticeCard } from './hub/SubjectPracticeCard';
export { TopicSelectionScreen } from './hub/TopicSelectionScreen';
export { usePracticeSubjects } from './hub/usePracticeSubjects';
export { useRecommendedPractice } from './hub/useRecommendedPractice';
export { useSubjectPracticeDetails } from './hub/useSubjectPracticeDetails';
