/** Sign by sign, each worked out once: normalising every text as a whole takes twice as long. */
const plainSigns = new Map<string, string>();
function plainSign(sign: string) {
  let plain = plainSigns.get(sign);
  if (plain === undefined) {
    plain = sign.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
    plainSigns.set(sign, plain);
  }
  return plain;
}
/** As texts are compared in a search: accents and case aside. */
export const withoutAccents = (text: string) => text.replace(/[\u00c0-\uffff]/g, plainSign).toLowerCase();
