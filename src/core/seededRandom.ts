/** A prime: the generator produces every number below it before it repeats. */
const MODULUS = 2_147_483_647;
const MULTIPLIER = 16_807;

export function hashSeed(seed: unknown): number {
  const text = String(seed);
  let hash = 17;
  for (let index = 0; index < text.length; index += 1) hash = (hash * 31 + text.charCodeAt(index)) % MODULUS;
  return hash || 1;
}

/** Random numbers from 0 to 1: the same seed always gives the same sequence. */
export function seededRandom(seed: unknown): () => number {
  let state = hashSeed(seed);
  const draw = () => {
    state = (state * MULTIPLIER) % MODULUS;
    return (state - 1) / (MODULUS - 1);
  };
  for (let warmUp = 0; warmUp < 5; warmUp += 1) draw();
  return draw;
}
