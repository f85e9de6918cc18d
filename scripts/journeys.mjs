import { fail, installLibraries, run } from './install.mjs';

/** Walks through the built app in a real browser; `args` go to the test runner. */
export async function journeys(args = []) {
  const { chromium } = await import('./chromium.mjs');
  const { serve } = await import('./serve.mjs');
  const { webFolder } = await import('./build.mjs');
  const { spawn } = await import('node:child_process');
  const { root } = await import('./install.mjs');
  const env = { ...process.env, CHROMIUM_PATH: chromium() };
  const { url, close } = await serve(webFolder);
  // Not `run`: this process has to serve the app meanwhile.
  const ended = await new Promise((done) =>
    spawn('npx', ['jest', '--config', 'e2e/jest.config.js', ...args], {
      cwd: root,
      stdio: 'inherit',
      env: { ...env, QUILLORA_URL: url },
    }).on('exit', done),
  );
  await close();
  return ended === 0;
}

if (process.argv[1]?.endsWith('journeys.mjs')) {
  installLibraries();
  const { buildWeb, webIsCurrent } = await import('./build.mjs');
  if (!webIsCurrent() && !buildWeb({ quiet: true })) fail('The app could not be built: see above.');
  process.exit((await journeys(process.argv.slice(2))) ? 0 : 1);
}
