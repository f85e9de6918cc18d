import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fail, root, run } from './install.mjs';

// Writes the licences of all libraries in the app, for browsers and phones. Run it after adding or removing a library.

const MIT = (holder) => `MIT License

Copyright (c) ${holder}

Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`;

const folderOf = (name) => join(root, 'node_modules', name);
const apache = () => readFileSync(join(folderOf('typescript'), 'LICENSE'), 'utf8').trim();

/** Joins the lines of a paragraph: on a phone they would break in the wrong places. */
const withoutLineBreaks = (text) => text.replace(/\r/g, '').replace(/(?<=\S) *\n(?! *([-*•(\n]|\d+\.)|$) */g, ' ');

/** The package's own licence files, or else the text of the licence that its `package.json` names. */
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

/** The packages in the source maps of the built app, and those that are only part of the native projects. */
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
  const terms = withoutLineBreaks(termsOf(name));
  packagesByTerms.set(terms, [...(packagesByTerms.get(terms) ?? []), name]);
}
if (!process.argv[2]) rmSync(folder, { recursive: true });
const file = join(root, 'src', 'content', 'licences.json');
writeFileSync(file, JSON.stringify([...packagesByTerms].map(([terms, packages]) => ({ packages, terms }))));
await run('npx', ['biome', 'format', '--write', file]);
