import { openCloud } from '../cloud/cloud.mjs';
import { buildWeb, webFolder, webIsCurrent } from './build.mjs';
import { chromiumPath } from './chromium.mjs';
import { fail, installLibraries, run } from './install.mjs';
import { serve } from './serve.mjs';

/** Runs the tests in `e2e/` on the built app, in a real browser. `args` are passed to Jest. */
export async function runJourneys(args = [], options = {}) {
  const env = { CHROMIUM_PATH: await chromiumPath() };
  const { url, close } = await serve(webFolder, { cloud: openCloud() });
  const result = await run('npx', ['jest', '--config', 'e2e/jest.config.js', ...args], {
    ...options,
    env: { ...env, QUILLORA_URL: url },
  });
  await close();
  return result;
}

if (process.argv[1]?.endsWith('journeys.mjs')) {
  await installLibraries();
  if (!webIsCurrent() && !(await buildWeb({ quiet: true }))) fail('The app could not be built: see above.');
  process.exit((await runJourneys(process.argv.slice(2))).ok ? 0 : 1);
}
