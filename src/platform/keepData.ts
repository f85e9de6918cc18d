/** Asks the browser not to clear the student's record when it runs out of space. */
export async function keepData() {
  await navigator.storage?.persist?.();
}
