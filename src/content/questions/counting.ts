/** Chances found by counting every outcome, for the calculations beside a block. */
export const chance = <Outcome>(outcomes: readonly Outcome[], suits: (outcome: Outcome) => boolean) =>
  outcomes.filter(suits).length / outcomes.length;

/** Every ordered result of some dice, "[3, 6]"; a spinner or a draw of one number is a die of its own size. */
export const rolls = (dice: number, faces = 6): number[][] =>
  dice === 0
    ? [[]]
    : rolls(dice - 1, faces).flatMap((rolled) => Array.from({ length: faces }, (_, at) => [...rolled, at + 1]));

/** The number of heads in each of the equally likely results of some coins. */
export const tosses = (coins: number) => rolls(coins, 2).map((sides) => sides.filter((side) => side === 1).length);

/** Groups of `taken` out of `all`, whatever their order. */
export const choose = (all: number, taken: number): number =>
  taken === 0 ? 1 : (choose(all - 1, taken - 1) * all) / taken;

/** Ways to put so many different things in a row. */
export const orders = (things: number): number => (things <= 1 ? 1 : things * orders(things - 1));
