export { EmptyState } from './EmptyState';
export { ErrorBoundary } from './ErrorBoundary';
export { ErrorState } from './ErrorState';
export { LoadingScreen } from './LoadingScreen';
