import { type NavigationAction, useNavigation, usePreventRemove } from '@react-navigation/native';
import { type ComponentProps, useEffect, useState } from 'react';
import { ConfirmationModal } from './ConfirmationModal';

interface LeaveDialogProps
  extends Pick<ComponentProps<typeof ConfirmationModal>, 'icon' | 'title' | 'description' | 'cancelLabel'> {
  isNeeded: boolean;
}

/** Asks the student before she leaves the screen, by a button, a gesture or a link. */
export function LeaveDialog({ isNeeded, ...question }: LeaveDialogProps) {
  const navigation = useNavigation();
  /** The navigation that waits for her answer. */
  const [way, setWay] = useState<NavigationAction>();
  const [mayLeave, setMayLeave] = useState(false);
  const isHeld = isNeeded && !mayLeave;
  if (way && !isNeeded) setWay(undefined);
  usePreventRemove(isHeld, ({ data }) => setWay(data.action));
  useEffect(() => {
    if (mayLeave && way) navigation.dispatch(way);
  }, [mayLeave, way, navigation]);
  return (
    <ConfirmationModal
      {...question}
      visible={isHeld && way !== undefined}
      variant="danger"
      confirmLabel="Salir"
      onConfirm={() => setMayLeave(true)}
      onCancel={() => setWay(undefined)}
    />
  );
}
