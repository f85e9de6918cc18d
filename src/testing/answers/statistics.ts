/** Statistics of a list of numbers, for the tests that calculate answers. */
export const mean = (data: readonly number[]) => data.reduce((sum, value) => sum + value, 0) / data.length;

export function median(data: readonly number[]) {
  const ordered = [...data].sort((a, b) => a - b);
  return mean([ordered[Math.floor((data.length - 1) / 2)] ?? 0, ordered[Math.floor(data.length / 2)] ?? 0]);
}

export function mode(data: readonly number[]) {
  const timesOf = (value: number) => data.filter((each) => each === value).length;
  return [...data].sort((a, b) => timesOf(b) - timesOf(a))[0] ?? 0;
}

export const range = (data: readonly number[]) => Math.max(...data) - Math.min(...data);

/** The variance of a whole population, not of a sample. */
export const variance = (data: readonly number[]) => mean(data.map((value) => (value - mean(data)) ** 2));
