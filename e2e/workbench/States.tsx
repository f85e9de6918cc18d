import { View } from 'react-native';
import { ErrorBoundary } from '#/ui/states/ErrorBoundary';
import { ErrorState } from '#/ui/states/ErrorState';
import { LoadingScreen } from '#/ui/states/LoadingScreen';

function Broken(): never {
  throw new Error('roto');
}

export const States = () => (
  <>
    <LoadingScreen message="Preparando Quillora…" />
    <ErrorState variant="warning" title="Cuidado" size="sm" />
    <View style={{ flex: 2 }}>
      <ErrorBoundary>
        <Broken />
      </ErrorBoundary>
    </View>
  </>
);
