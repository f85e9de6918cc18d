import { showAlert } from '#/platform/showAlert';

const notices = {
  refused: {
    title: 'No podemos guardar tu avance',
    message:
      'Este dispositivo no está guardando lo que haces. No cierres la app: seguiremos intentándolo. Si queda poco espacio, libera un poco.',
  },
  newerApp: {
    title: 'Hay una versión más nueva de Quillora',
    message: 'Tu avance se guardó con ella, y esta versión no puede mostrarlo. Recarga la página o actualiza la app.',
  },
};

const told = new Set<keyof typeof notices>();

/** Saving happens behind the student's back: only what they have to act on is said, and once. */
export function tellOnce(notice: keyof typeof notices) {
  if (told.has(notice)) return;
  told.add(notice);
  showAlert(notices[notice].title, notices[notice].message);
}
