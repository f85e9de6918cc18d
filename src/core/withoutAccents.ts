/** Remembers each character's plain form: normalising whole texts takes twice as long. */
const knownSigns = new Map<string, string>();
function withoutAccent(sign: string) {
  let plain = knownSigns.get(sign);
  if (plain === undefined) {
    plain = sign.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
    knownSigns.set(sign, plain);
  }
  return plain;
}
/** For searches: the text in lower case and without accents. */
export const withoutAccents = (text: string) => text.replace(/[\u00c0-\uffff]/g, withoutAccent).toLowerCase();
