import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';

export const bankFolder = resolve('src/content/questions');

/** Where the blocks of questions are written: "m1/m1-algebra-ecuaciones-001.ts". */
export const blockFiles = () =>
  readdirSync(bankFolder, { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => /^\w+\/[\w-]+\.ts$/.test(file))
    .sort();
