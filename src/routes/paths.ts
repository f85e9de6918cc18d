import { getPathFromState, getStateFromPath, type InitialState, type PathConfigMap } from '@react-navigation/native';
import { subjectIds } from '#/core/subjects';
import type { RootStackParamList } from './routeParams';

const subject = `subject/:subjectId(${subjectIds.join('|')})`;

/** `AnswerExplanation` has no path: nothing but its parameters says what it explains. */
export const screens: PathConfigMap<RootStackParamList> = {
  Main: {
    path: 'app',
    screens: {
      Inicio: 'inicio',
      Practicar: 'practicar',
      Simulacro: 'simulacro',
      Progreso: 'progreso',
      Perfil: 'perfil',
    },
  },
  Auth: {
    path: 'auth',
    screens: {
      Welcome: 'welcome',
      Onboarding: 'onboarding',
      Login: 'login',
      Register: 'register',
      ForgotPassword: 'forgot-password',
    },
  },
  SubjectDetails: subject,
  TopicSelection: `${subject}/topics`,
  PracticeSetup: `${subject}/settings`,
  PracticeSessionLauncher: `${subject}/practice/:topic?`,
  QuestionSession: 'question/:questionId',
  ExamSetup: 'exam/setup',
  ExamSession: 'exam/session/:sessionId?',
  ExamResults: 'exam/results/:sessionId',
  ReviewAnswers: 'review',
  FailedQuestions: 'questions/failed',
  BookmarkedQuestions: 'questions/bookmarked',
  Reports: 'reports',
  Notifications: 'notifications',
  EditProfile: 'profile/edit',
  Settings: 'settings',
  Legal: 'legal/:document(terms|privacy|independence|sources|scoring)?',
  DeleteAccount: 'account/delete',
  StudyPlan: 'study-plan',
  Achievements: 'achievements',
  DesignSystem: 'design-system',
  CareerExplorer: 'admission/careers',
  CareerDetail: 'admission/careers/:careerId',
  MyTargetCareers: 'admission/targets',
  AcademicScores: 'admission/scores',
  CareerScoreSimulator: 'admission/simulator',
  CustomCareerEditor: 'admission/custom-career/:careerId?',
  CustomWeightingEditor: 'admission/custom-weighting/:weightingId?',
  AdmissionStrategy: 'admission/strategy',
  CareerProjectionHistory: 'admission/history',
  ShareCareerResult: 'admission/share/:projectionId?',
};

const options = { screens };
const withoutQuery = (path: string) => path.replace(/[?#].*$/s, '');

/** Where a path leads; nothing when it matches no route. A link can't fill parameters that its path doesn't name. */
export const stateOfPath = (path: string) => getStateFromPath(withoutQuery(path), options);

/** The address to show for a state. Where it could not lead back to its route, it is the address of the tab below. */
export function pathOfState(state: InitialState): string {
  const path = withoutQuery(getPathFromState<RootStackParamList>(state, options));
  const top = state.routes[state.index ?? 0]?.name ?? '';
  if (top in screens && !path.includes('/undefined')) return path;
  const tabs = state.routes.find(({ name }) => name === 'Main') ?? { name: 'Main' };
  return withoutQuery(getPathFromState<RootStackParamList>({ routes: [tabs] }, options));
}
