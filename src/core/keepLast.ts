import { shallow } from 'zustand/shallow';

/** Works out a result anew only when a part of the input has changed: one computation serves all who ask for it. */
export function keepLast<Input extends object, Result>(workOut: (input: Input) => Result) {
  let last: { input: Input; result: Result } | undefined;
  return (input: Input): Result => {
    if (!last || !shallow(last.input, input)) last = { input, result: workOut(input) };
    return last.result;
  };
}
