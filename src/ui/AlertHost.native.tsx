/** Phones draw their alerts themselves. */
export const AlertHost = () => null;
