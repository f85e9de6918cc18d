/** In browsers the page's address says where the app opens. */
export const launchLink = (): string | null => null;
