export const sanitizeWeeklyMinutesInput = (text: string) => text.replace(/\D/g, '');

/** Null unless the text is a number of minutes to plan with. */
export function parseWeeklyMinutesInput(text: string): number | null {
  const minutes = Number(text);
  return Number.isSafeInteger(minutes) && minutes > 0 ? minutes : null;
}
