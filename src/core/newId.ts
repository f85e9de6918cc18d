import { clock } from './clock';

/** An id for a new record, from the time and six random characters. */
export const newId = (prefix: string, now = clock.now()) =>
  `${prefix}-${now.toString(36)}-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`;
