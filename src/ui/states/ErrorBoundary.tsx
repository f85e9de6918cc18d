import { Component, type ErrorInfo, type ReactNode } from 'react';
import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors } from '#/theme';
import { ErrorState } from './ErrorState';

interface ErrorBoundaryProps {
  children: ReactNode;
  /** Receives the error and where in the interface it happened. */
  onError?: (error: Error, info: ErrorInfo) => void;
}

/** If drawing its children fails, shows a message and a button to try again. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasError: boolean }> {
  state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  componentDidCatch(error: Error, info: ErrorInfo) {
    this.props.onError?.(error, info);
  }

  reset = () => this.setState({ hasError: false });

  render() {
    return this.state.hasError ? <Failure onRetry={this.reset} /> : this.props.children;
  }
}

/** Stands outside the app's navigation and providers: nothing else gives it a background. */
function Failure({ onRetry }: { onRetry: () => void }) {
  useAppColorScheme();
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      <ErrorState
        description="La aplicación encontró un error inesperado. Tu progreso guardado no se perdió."
        onRetry={onRetry}
      />
    </View>
  );
}
