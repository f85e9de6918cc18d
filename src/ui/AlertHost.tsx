import { answerAlert, useWaitingAlerts } from '#/platform/showAlert';
import { Dialog } from './Dialog';
import { PrimaryButton } from './PrimaryButton';

/** Draws what `showAlert` asks. Mount it once, above every screen. */
export function AlertHost() {
  const [alert] = useWaitingAlerts();
  if (!alert) return null;
  const { title, message, buttons, onBack } = alert;
  return (
    <Dialog visible isAlert title={title} description={message} maxWidth={380} onBack={() => answerAlert(onBack)}>
      {buttons.map((button) => (
        <PrimaryButton
          key={button.text}
          label={button.text}
          variant={looks[button.style ?? 'default']}
          onPress={() => answerAlert(button.onPress)}
        />
      ))}
    </Dialog>
  );
}

const looks = { default: 'primary', cancel: 'outline', destructive: 'danger' } as const;
