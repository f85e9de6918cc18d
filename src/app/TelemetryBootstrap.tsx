import { useEffect } from 'react';
import { useSettingsStore } from '#/core/settingsStore';
import { telemetryService } from '#/core/telemetryService';
import { useWasRead } from '#/core/useHasLoaded';

const settings = [useSettingsStore];

/** Passes on the student's consent once it has been read, never the defaults. */
export function TelemetryBootstrap() {
  const analytics = useSettingsStore((state) => state.analyticsEnabled);
  const crashReporting = useSettingsStore((state) => state.crashReportingEnabled);
  const isKnown = useWasRead(settings);
  useEffect(() => {
    if (isKnown) telemetryService.configure(analytics, crashReporting);
  }, [isKnown, analytics, crashReporting]);
  return null;
}
