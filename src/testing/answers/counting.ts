/** A probability, found by counting all outcomes. For the tests that calculate answers. */
export const chance = <Outcome>(outcomes: readonly Outcome[], suits: (outcome: Outcome) => boolean) =>
  outcomes.filter(suits).length / outcomes.length;

/** All results of some dice, in order: "[3, 6]". A spinner with eight fields is a die with eight `faces`. */
export const rolls = (dice: number, faces = 6): number[][] =>
  dice === 0
    ? [[]]
    : rolls(dice - 1, faces).flatMap((rolled) => Array.from({ length: faces }, (_, at) => [...rolled, at + 1]));

/** The number of heads in each result of some coins. All results are equally likely. */
export const tosses = (coins: number) => rolls(coins, 2).map((sides) => sides.filter((side) => side === 1).length);

/** The number of ways to choose `taken` out of `all`, in any order. */
export const choose = (all: number, taken: number): number =>
  taken === 0 ? 1 : (choose(all - 1, taken - 1) * all) / taken;

/** The number of ways to put different things in a row. */
export const permutations = (things: number): number => (things <= 1 ? 1 : things * permutations(things - 1));
