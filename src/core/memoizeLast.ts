import { shallow } from 'zustand/shallow';

/** Remembers the last result, and computes a new one only if a field of the input has changed. */
export function memoizeLast<Input extends object, Result>(compute: (input: Input) => Result) {
  let last: { input: Input; result: Result } | undefined;
  return (input: Input): Result => {
    if (!last || !shallow(last.input, input)) last = { input, result: compute(input) };
    return last.result;
  };
}
