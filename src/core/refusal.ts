/** A plain error of our own says in Spanish what was refused and why. What the device throws is not for students. */
export const isRefusal = (error: unknown): error is Error => error instanceof Error && error.constructor === Error;
