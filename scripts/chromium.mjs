import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fail, run } from './install.mjs';

/** Chromium without windows: opens pages with a quarter of the work. */
const LIGHT = 'chromium-headless-shell';
const NAMES = [LIGHT, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const ELSEWHERE = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

const find = (names = NAMES) =>
  [
    process.env.CHROMIUM_PATH,
    ...names.flatMap((name) => (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, name))),
    ...ELSEWHERE,
  ].find((path) => path && existsSync(path));

async function install(name) {
  console.log(`Installing ${name}…`);
  const quiet = { env: { DEBIAN_FRONTEND: 'noninteractive' }, stdio: 'pipe' };
  await run('apt-get', ['update'], quiet);
  await run('apt-get', ['install', '-y', '--no-install-recommends', name], quiet);
}

/** The path of the browser for tests. On Debian, as root, a missing one is installed. */
export async function chromiumPath() {
  const canInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (canInstall && !find([LIGHT])) await install(LIGHT);
  if (canInstall && !find()) await install('chromium');
  return find() ?? fail('The tests need Chromium or Chrome: install it, or set CHROMIUM_PATH to its program file.');
}
