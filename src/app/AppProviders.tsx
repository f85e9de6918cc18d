import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ErrorInfo, ReactNode } from 'react';
import { View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { telemetryService } from '#/core/telemetryService';
import { AlertHost } from '#/ui/AlertHost';
import { ErrorBoundary } from '#/ui/states';
import { forgetNavigationState } from './browserHistory';
import { TelemetryBootstrap } from './TelemetryBootstrap';

const MINUTE_MS = 60_000;

export const createAppQueryClient = () =>
  new QueryClient({
    defaultOptions: {
      queries: {
        networkMode: 'offlineFirst',
        staleTime: 10 * MINUTE_MS,
        gcTime: 24 * 60 * MINUTE_MS,
        retry: 1,
        refetchOnWindowFocus: false,
      },
      mutations: { networkMode: 'offlineFirst', retry: 1 },
    },
  });

export const queryClient = createAppQueryClient();

/** Browsers have no initial metrics: without these the first frame would be empty. */
const windowMetrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, width: 0, height: 0 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

function onError(error: Error, info: ErrorInfo) {
  telemetryService.recordError(error, info);
  forgetNavigationState(); // Otherwise trying again would open the screen that has just failed.
}

export const AppProviders = ({ children }: { children: ReactNode }) => (
  <ErrorBoundary onError={onError}>
    <View style={{ flex: 1 }}>
      <SafeAreaProvider initialMetrics={windowMetrics}>
        <QueryClientProvider client={queryClient}>
          <TelemetryBootstrap />
          {children}
          <AlertHost />
        </QueryClientProvider>
      </SafeAreaProvider>
    </View>
  </ErrorBoundary>
);
