import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';

export const bankFolder = resolve('src/content/questions');

/** The files of all blocks of questions, such as "m1/m1-algebra-ecuaciones-001.ts". */
export const blockFiles = () =>
  readdirSync(bankFolder, { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => /^\w+\/[\w-]+\.ts$/.test(file))
    .sort();
