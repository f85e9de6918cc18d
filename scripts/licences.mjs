import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './install.mjs';

const textsOf = (name) => {
  const folder = join(root, 'node_modules', name);
  if (!existsSync(folder)) return '';
  const { version, license } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const texts = readdirSync(folder)
    .filter((file) => /^(licen[cs]e|copying|notice)/i.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8').trim());
  return [`${name} ${version} (${license})`, ...texts].join('\n\n');
};

/** Writes down the terms of everything that is part of the built app, as its source maps tell, and removes the maps. */
export function writeLicences(folder) {
  const { dependencies } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
  const names = new Set(Object.keys(dependencies)); // Phones also carry what has a native side.
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.map')) continue;
    for (const source of JSON.parse(readFileSync(join(folder, file), 'utf8')).sources) {
      const name = source.match(/.*node_modules\/((?:@[^/]+\/)?[^/]+)/)?.[1];
      if (name) names.add(name);
    }
    rmSync(join(folder, file));
  }
  const texts = [...names].sort().map(textsOf).filter(Boolean);
  writeFileSync(join(folder, 'licencias.txt'), `${texts.join(`\n\n${'─'.repeat(80)}\n\n`)}\n`);
}
