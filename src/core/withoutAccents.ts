/** Remembers each character's plain form: normalising whole texts takes twice as long. */
const plainSigns = new Map<string, string>();
function plainSign(sign: string) {
  let plain = plainSigns.get(sign);
  if (plain === undefined) {
    plain = sign.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
    plainSigns.set(sign, plain);
  }
  return plain;
}
/** For searches: the text in lower case and without accents. */
export const withoutAccents = (text: string) => text.replace(/[\u00c0-\uffff]/g, plainSign).toLowerCase();
