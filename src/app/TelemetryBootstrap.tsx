import { useEffect, useState } from 'react';
import { useSettingsStore } from '#/core/settingsStore';
import { telemetryService } from '#/core/telemetryService';

/** Hands on the student's consent, and never the defaults in its place. */
export function TelemetryBootstrap() {
  const analytics = useSettingsStore((state) => state.analyticsEnabled);
  const crashReporting = useSettingsStore((state) => state.crashReportingEnabled);
  const [isKnown, setIsKnown] = useState(useSettingsStore.hasLoaded);
  useEffect(() => {
    void useSettingsStore.whenLoaded().then(() => setIsKnown(true));
  }, []);
  useEffect(() => {
    if (isKnown) telemetryService.configure(analytics, crashReporting);
  }, [isKnown, analytics, crashReporting]);
  return null;
}
