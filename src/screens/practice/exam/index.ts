/** The mock exam, for the app and for other rooms. */
export { examSessionReducer } from '#/study/exams/examSessionReducer';
export { QuizScreen } from '../session/QuizScreen';
export { ExamResultsScreen } from './ExamResultsScreen';
export { ExamSessionScreen } from './ExamSessionScreen';
export { ExamSetupScreen } from './ExamSetupScreen';
export { SimulatorScreen } from './SimulatorScreen';
