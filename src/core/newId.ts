import { clock } from './clock';

/** For a record that the student makes: when it was made, and six signs of chance. */
export const newId = (prefix: string, now = clock.now()) =>
  `${prefix}-${now.toString(36)}-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`;
