import { type ReactNode, useEffect, useState } from 'react';
import { AppState, Linking, Platform, View } from 'react-native';
import { installedAppVersion } from '#/core/buildConfig';
import { useAppColorScheme } from '#/core/colorScheme';
import { telemetryService } from '#/core/telemetryService';
import { whenIdle } from '#/platform/whenIdle';
import { colors, radii } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { Dialog } from '#/ui/Dialog';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { configuredUpdateUrl, requiresForcedUpdate } from './forcedUpdate';

interface Requirement {
  minimumVersion: string;
  link?: string;
}

async function findRequirement(): Promise<Requirement | null | undefined> {
  const { readPublicConfiguration } = await import('./publicConfiguration');
  const document = await readPublicConfiguration();
  if (!document) return undefined;
  const minimumVersion = String(document.minimumAppVersion ?? '');
  if (!requiresForcedUpdate(installedAppVersion, minimumVersion)) return null;
  return { minimumVersion, link: configuredUpdateUrl(document, Platform.OS) };
}

/** Asks for an update, over the app, while this version is too old to be used. */
export function ForcedUpdateGate({ children }: { children: ReactNode }) {
  const [requirement, setRequirement] = useState<Requirement | null>(null);

  useEffect(() => {
    let isShown = true;
    const check = () =>
      findRequirement().then(
        (found) => {
          if (isShown && found !== undefined) setRequirement(found); // Without an answer the last requirement holds.
        },
        (error) => telemetryService.recordError(error),
      );
    const cancel = whenIdle(check);
    const returns = AppState.addEventListener('change', (state) => {
      if (state === 'active') void check();
    });
    return () => {
      isShown = false;
      cancel();
      returns.remove();
    };
  }, []);

  return (
    <>
      {children}
      {requirement && <UpdateDialog {...requirement} />}
    </>
  );
}

/** Can't be closed. */
function UpdateDialog({ minimumVersion, link }: Requirement) {
  useAppColorScheme();
  const [isOpening, setIsOpening] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);

  async function update() {
    if (Platform.OS === 'web') return window.location.reload();
    if (!link) return setHasFailed(true);
    setIsOpening(true);
    setHasFailed(false);
    try {
      await Linking.openURL(link);
    } catch {
      setHasFailed(true);
    }
    setIsOpening(false);
  }

  const canUpdate = Platform.OS === 'web' || link !== undefined;
  return (
    <Dialog
      visible
      title="Actualización necesaria"
      description={`Para continuar, actualiza Quillora a la versión ${minimumVersion} o una posterior.`}
      icon={
        <View style={{ padding: 14, borderRadius: radii.lg, backgroundColor: colors.blueSoft }}>
          <AppIcon name="lock" size={28} color={colors.primary} />
        </View>
      }
      onBack={() => undefined}
    >
      {hasFailed ? (
        <AppText tone="danger" align="center" role="alert">
          No pudimos abrir la tienda. Inténtalo nuevamente o contacta a soporte.
        </AppText>
      ) : null}
      <PrimaryButton
        label={canUpdate ? 'Actualizar ahora' : 'Reintentar'}
        accessibilityHint="Abre la tienda para actualizar Quillora"
        loading={isOpening}
        loadingLabel="Abriendo tienda…"
        onPress={update}
      />
    </Dialog>
  );
}
