/** Whether students may read the message: our own refusals are plain errors. So are a few errors of the phone. */
export const isRefusal = (error: unknown): error is Error => error instanceof Error && error.constructor === Error;

/** Thrown instead of overwriting what a later version of the app has saved and this one can't read. */
export const savedByNewerApp = () =>
  new Error(
    'Esto se guardó con una versión más nueva de Quillora. Recarga la página o actualiza la app para cambiarlo.',
  );
