/** Says in Spanish what was refused, and why. Students read its message; that of any other error is only recorded. */
export class Refusal extends Error {
  override name = 'Refusal';
}

/** Thrown instead of overwriting what a later version of the app has saved and this one can't read. */
export const savedByNewerApp = () =>
  new Refusal(
    'Esto se guardó con una versión más nueva de Quillora. Recarga la página o actualiza la app para cambiarlo.',
  );
