import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fail, root, run } from './install.mjs';

// Writes down the terms of everything that the app is built from, in browsers and on phones: run it when a library has
// come or gone.

const MIT = (holder) => `MIT License

Copyright (c) ${holder}

Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`;

const folderOf = (name) => join(root, 'node_modules', name);
const apache = () => readFileSync(join(folderOf('typescript'), 'LICENSE'), 'utf8').trim();

/** Lines that were broken for a wider page would be broken twice on a phone. */
const unbroken = (text) => text.replace(/\r/g, '').replace(/(?<=\S) *\n(?! *([-*•(\n]|\d+\.)|$) */g, ' ');

/** What a package says itself, or else the terms that it names. */
function termsOf(name) {
  const folder = folderOf(name);
  const { license, author, contributors = [] } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const texts = readdirSync(folder)
    .filter((file) => /^(licen[cs]e|copying|notice)/i.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8').trim());
  if (license === 'Apache-2.0' && !texts.some((text) => text.includes('TERMS AND CONDITIONS'))) texts.push(apache());
  if (texts.length > 0) return texts.join('\n\n');
  const holder = [author ?? contributors[0] ?? `the authors of ${name}`].map((one) => one.name ?? one)[0];
  if (license === 'MIT') return MIT(holder.replace(/ <.*/, ''));
  return fail(`${name} names no terms that are known here: ${license}`);
}

/** Of the built app, as its source maps tell, and what phones carry besides. */
function packagesIn(folder) {
  const { dependencies } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
  const maps = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.map'));
  const sources = maps.flatMap((file) => JSON.parse(readFileSync(join(folder, file), 'utf8')).sources);
  const found = sources.map((source) => source.match(/.*node_modules\/((?:@[^/]+\/)?[^/]+)/)?.[1]).filter(Boolean);
  return [...new Set([...Object.keys(dependencies), ...found])].filter((name) => existsSync(folderOf(name))).sort();
}

const folder = process.argv[2] ?? mkdtempSync(join(tmpdir(), 'quillora-licences-'));
if (!process.argv[2]) {
  const args = ['expo', 'export', '--platform', 'all', '--source-maps', '--output-dir', folder];
  const built = await run('npx', args, { env: { CI: '1', NODE_ENV: 'production', QUILLORA_FIREBASE: 'none' } });
  if (!built.ok) fail('The app could not be built: see above.');
}
const packagesByTerms = new Map();
for (const name of packagesIn(folder)) {
  const terms = unbroken(termsOf(name));
  packagesByTerms.set(terms, [...(packagesByTerms.get(terms) ?? []), name]);
}
if (!process.argv[2]) rmSync(folder, { recursive: true });
const file = join(root, 'src', 'content', 'licences.json');
writeFileSync(file, JSON.stringify([...packagesByTerms].map(([terms, packages]) => ({ packages, terms }))));
await run('npx', ['biome', 'format', '--write', file]);
