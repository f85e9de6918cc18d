import { spawn } from 'node:child_process';
import { openCloud } from '../cloud/cloud.mjs';
import { buildWeb, webFolder, webIsCurrent } from './build.mjs';
import { chromium } from './chromium.mjs';
import { fail, installLibraries, root, shellArgs } from './install.mjs';
import { serve } from './serve.mjs';

/** Walks through the built app in a real browser; `args` go to the test runner. */
export async function journeys(args = []) {
  const env = { ...process.env, CHROMIUM_PATH: chromium() };
  const { url, close } = await serve(webFolder, { cloud: openCloud() });
  // Not `run`: this process has to serve the app meanwhile.
  const ended = await new Promise((done) =>
    spawn('npx', shellArgs(['jest', '--config', 'e2e/jest.config.js', ...args]), {
      cwd: root,
      stdio: 'inherit',
      env: { ...env, QUILLORA_URL: url },
      shell: process.platform === 'win32',
    }).on('exit', done),
  );
  await close();
  return ended === 0;
}

if (process.argv[1]?.endsWith('journeys.mjs')) {
  installLibraries();
  if (!webIsCurrent() && !buildWeb({ quiet: true })) fail('The app could not be built: see above.');
  process.exit((await journeys(process.argv.slice(2))) ? 0 : 1);
}
