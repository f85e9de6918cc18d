/** A plain error of our own says in Spanish what was refused and why. What the device throws is not for students. */
export const isRefusal = (error: unknown): error is Error => error instanceof Error && error.constructor === Error;

/** What a later version of the app has saved and this one can't read is not written over. */
export const savedByNewerApp = () =>
  new Error(
    'Esto se guardó con una versión más nueva de Quillora. Recarga la página o actualiza la app para cambiarlo.',
  );
