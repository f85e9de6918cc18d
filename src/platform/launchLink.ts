/** A browser opens at its address, not at a link. */
export const launchLink = (): string | null => null;
