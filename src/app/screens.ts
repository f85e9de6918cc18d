import type { ComponentType } from 'react';
import type { MainTabParamList, RootStackParamList } from '#/routes/routeParams';
import { HomeScreen } from '#/screens/home/HomeScreen';
import { lazyScreen } from './lazyScreen';

export const AuthNavigator = lazyScreen(async () => (await import('#/screens/account/AuthNavigator')).AuthNavigator);

const QuestionListScreen = lazyScreen(
  async () => (await import('#/screens/library/QuestionListScreen')).QuestionListScreen,
);

/** In the order of the bar. */
export const tabScreens: Record<keyof MainTabParamList, ComponentType> = {
  Inicio: HomeScreen,
  Practicar: lazyScreen(async () => (await import('#/screens/practice/PracticeScreen')).PracticeScreen),
  Simulacro: lazyScreen(async () => (await import('#/screens/exam/SimulatorScreen')).SimulatorScreen),
  Progreso: lazyScreen(async () => (await import('#/screens/home/progress/ProgressScreen')).ProgressScreen),
  Perfil: lazyScreen(async () => (await import('#/screens/account/profile/ProfileScreen')).ProfileScreen),
};

/** What opens on top of the tabs. */
export const stackScreens: Record<Exclude<keyof RootStackParamList, 'Main' | 'Auth'>, ComponentType> = {
  SubjectDetails: lazyScreen(
    async () => (await import('#/screens/practice/SubjectDetailsScreen')).SubjectDetailsScreen,
  ),
  TopicSelection: lazyScreen(
    async () => (await import('#/screens/practice/TopicSelectionScreen')).TopicSelectionScreen,
  ),
  PracticeSetup: lazyScreen(async () => (await import('#/screens/practice/PracticeSetupScreen')).PracticeSetupScreen),
  PracticeSessionLauncher: lazyScreen(
    async () => (await import('#/screens/practice/PracticeSessionLauncherScreen')).PracticeSessionLauncherScreen,
  ),
  QuestionSession: lazyScreen(async () => (await import('#/screens/practice/QuizScreen')).QuizScreen),
  AnswerExplanation: lazyScreen(
    async () => (await import('#/screens/review/AnswerExplanationScreen')).AnswerExplanationScreen,
  ),
  ExamSetup: lazyScreen(async () => (await import('#/screens/exam/ExamSetupScreen')).ExamSetupScreen),
  ExamSession: lazyScreen(async () => (await import('#/screens/exam/ExamSessionScreen')).ExamSessionScreen),
  ExamResults: lazyScreen(async () => (await import('#/screens/exam/ExamResultsScreen')).ExamResultsScreen),
  ReviewAnswers: lazyScreen(async () => (await import('#/screens/review/ReviewAnswersScreen')).ReviewAnswersScreen),
  FailedQuestions: QuestionListScreen,
  BookmarkedQuestions: QuestionListScreen,
  Reports: lazyScreen(async () => (await import('#/screens/inbox/ReportsScreen')).ReportsScreen),
  Notifications: lazyScreen(async () => (await import('#/screens/inbox/NotificationsScreen')).NotificationsScreen),
  EditProfile: lazyScreen(async () => (await import('#/screens/account/profile/EditProfileScreen')).EditProfileScreen),
  Settings: lazyScreen(async () => (await import('#/screens/account/settings/SettingsScreen')).SettingsScreen),
  Legal: lazyScreen(async () => (await import('#/screens/account/legal/LegalScreen')).LegalScreen),
  Licences: lazyScreen(async () => (await import('#/screens/account/legal/LicencesScreen')).LicencesScreen),
  DeleteAccount: lazyScreen(
    async () => (await import('#/screens/account/deletion/DeleteAccountScreen')).DeleteAccountScreen,
  ),
  StudyPlan: lazyScreen(async () => (await import('#/screens/home/StudyPlanScreen')).StudyPlanScreen),
  Achievements: lazyScreen(async () => (await import('#/screens/home/AchievementsScreen')).AchievementsScreen),
  DesignSystem: lazyScreen(async () => (await import('#/screens/gallery/DesignSystemScreen')).DesignSystemScreen),
  CareerExplorer: lazyScreen(
    async () => (await import('#/screens/admission/explorer/CareerExplorerScreen')).CareerExplorerScreen,
  ),
  CareerDetail: lazyScreen(
    async () => (await import('#/screens/admission/detail/CareerDetailScreen')).CareerDetailScreen,
  ),
  MyTargetCareers: lazyScreen(
    async () => (await import('#/screens/admission/targets/MyTargetCareersScreen')).MyTargetCareersScreen,
  ),
  AcademicScores: lazyScreen(
    async () => (await import('#/screens/admission/scores/AcademicScoresScreen')).AcademicScoresScreen,
  ),
  CareerScoreSimulator: lazyScreen(
    async () => (await import('#/screens/admission/simulator/CareerScoreSimulatorScreen')).CareerScoreSimulatorScreen,
  ),
  CustomCareerEditor: lazyScreen(
    async () => (await import('#/screens/admission/customCareer/CustomCareerEditorScreen')).CustomCareerEditorScreen,
  ),
  CustomWeightingEditor: lazyScreen(
    async () => (await import('#/screens/admission/weighting/CustomWeightingEditorScreen')).CustomWeightingEditorScreen,
  ),
  AdmissionStrategy: lazyScreen(
    async () => (await import('#/screens/admission/strategy/AdmissionStrategyScreen')).AdmissionStrategyScreen,
  ),
  CareerProjectionHistory: lazyScreen(
    async () =>
      (await import('#/screens/admission/history/CareerProjectionHistoryScreen')).CareerProjectionHistoryScreen,
  ),
  ShareCareerResult: lazyScreen(
    async () => (await import('#/screens/admission/share/ShareCareerResultScreen')).ShareCareerResultScreen,
  ),
};
