import type { NavigationContainerRef } from '@react-navigation/native';
import { analyticsService } from '#/core/analytics';
import type { AuthStackParamList, MainTabParamList, RootStackParamList } from '#/routes/routeParams';

type RouteName = keyof MainTabParamList | keyof AuthStackParamList | Exclude<keyof RootStackParamList, 'Main' | 'Auth'>;

const SCREEN_NAMES: Record<RouteName, string> = {
  Welcome: 'welcome',
  Onboarding: 'onboarding',
  Login: 'login',
  Register: 'signup',
  ForgotPassword: 'forgot_password',
  Inicio: 'home',
  Practicar: 'practice',
  Simulacro: 'exam',
  Progreso: 'progress',
  Perfil: 'profile',
  SubjectDetails: 'subject_details',
  TopicSelection: 'topic_selection',
  PracticeSetup: 'practice_setup',
  PracticeSessionLauncher: 'practice_launcher',
  QuestionSession: 'practice_session',
  AnswerExplanation: 'answer_explanation',
  ExamSetup: 'exam_setup',
  ExamSession: 'exam_session',
  ExamResults: 'exam_results',
  FailedQuestions: 'failed_questions',
  Reports: 'reports',
  Notifications: 'notifications',
  EditProfile: 'edit_profile',
  Settings: 'settings',
  Legal: 'legal',
  Licences: 'licences',
  DeleteAccount: 'delete_account',
  StudyPlan: 'study_plan',
  Achievements: 'achievements',
  DesignSystem: 'design_system',
  CareerExplorer: 'career_explorer',
  CareerDetail: 'career_detail',
  MyTargetCareers: 'target_careers',
  AcademicScores: 'academic_scores',
  CareerScoreSimulator: 'career_score_simulator',
  CustomCareerEditor: 'custom_career_editor',
  CustomWeightingEditor: 'custom_weighting_editor',
  AdmissionStrategy: 'admission_strategy',
  CareerProjectionHistory: 'career_projection_history',
  ShareCareerResult: 'share_career_result',
  ReviewAnswers: 'review_answers',
  BookmarkedQuestions: 'bookmarked_questions',
};

let lastKey: string | undefined;

/** Call it after every change of the navigation state: it logs each screen that the student comes to. */
export function trackCurrentScreen(navigation: Pick<NavigationContainerRef<RootStackParamList>, 'getCurrentRoute'>) {
  const route: { key: string; name: string } | undefined = navigation.getCurrentRoute();
  const isLoading = route?.name === 'Main' || route?.name === 'Auth'; // their own screens are still to come
  if (!route || isLoading || route.key === lastKey) return;
  lastKey = route.key;
  analyticsService.screen(SCREEN_NAMES[route.name as RouteName] ?? 'unknown', route.name);
}
