export const isSiteDataBlocked = false;
