import { answerAlert, useWaitingAlerts } from '#/platform/showAlert';
import { Dialog } from './Dialog';
import { PrimaryButton } from './PrimaryButton';
import { useKeepQuiet } from './quiet';

/** Draws what `showAlert` asks. Mount it once, above every screen. */
export function AlertHost() {
  const [alert] = useWaitingAlerts();
  useKeepQuiet(alert !== undefined);
  if (!alert) return null;
  return (
    <Dialog visible isAlert title={alert.title} description={alert.message} maxWidth={380}>
      {alert.buttons.map((button) => (
        <PrimaryButton
          key={button.text}
          label={button.text}
          variant={looks[button.style ?? 'default']}
          onPress={() => answerAlert(button)}
        />
      ))}
    </Dialog>
  );
}

const looks = { default: 'primary', cancel: 'outline', destructive: 'danger' } as const;
