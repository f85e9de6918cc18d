import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { root, run } from './install.mjs';

export const webFolder = join(root, 'dist', 'web');

/** Without a project of its own, the app finds its cloud at the address that it is opened from. */
const buildValues = () => ({
  ...(process.env.QUILLORA_FIREBASE
    ? {}
    : { QUILLORA_FIREBASE: '{"apiKey":"local","projectId":"quillora"}', QUILLORA_CLOUD_ADDRESS: '/' }),
  ...Object.fromEntries(Object.entries(process.env).filter(([name]) => name.startsWith('QUILLORA_'))),
});
const valuesFile = join(root, 'dist', 'web-values.json');

/** Builds the app for browsers; `false` when the build failed. */
export function buildWeb({ quiet = false } = {}) {
  rmSync(webFolder, { recursive: true, force: true });
  // The bundler keeps build values from run to run unless it starts from a clean cache.
  const built = run('npx', ['expo', 'export', '--platform', 'web', '--clear', '--output-dir', webFolder], {
    stdio: quiet ? 'pipe' : 'inherit',
    env: { CI: '1', NODE_ENV: 'production', ...buildValues() },
  });
  if (built.ok) {
    makeOffline();
    writeFileSync(valuesFile, JSON.stringify(buildValues()));
  }
  if (!built.ok && quiet) console.error(built.output);
  return built.ok;
}

const filesOf = (folder) =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) =>
    entry.isDirectory() ? filesOf(join(folder, entry.name)) : [join(folder, entry.name)],
  );

/** Lets a browser that has opened the app once open it again without a network. */
function makeOffline() {
  const files = filesOf(webFolder)
    .map((file) => `/${relative(webFolder, file).split(sep).join('/')}`)
    .filter((file) => !['/index.html', '/metadata.json'].includes(file));
  const worker = readFileSync(join(root, 'scripts', 'serviceWorker.js'), 'utf8');
  writeFileSync(join(webFolder, 'service-worker.js'), worker.replace('__FILES__', JSON.stringify(['/', ...files])));
  const page = join(webFolder, 'index.html');
  const register = "<script>navigator.serviceWorker?.register('/service-worker.js')</script>";
  writeFileSync(page, readFileSync(page, 'utf8').replace('</body>', `${register}</body>`));
}

/** True when nothing that goes into the app has changed since the last build, its values included. */
export function webIsCurrent() {
  const page = join(webFolder, 'service-worker.js');
  if (!existsSync(page) || !existsSync(valuesFile)) return false;
  if (readFileSync(valuesFile, 'utf8') !== JSON.stringify(buildValues())) return false;
  const built = statSync(page).mtimeMs;
  const sources = ['src', 'public', 'scripts'].flatMap((folder) => filesOf(join(root, folder)));
  return [...sources, ...['index.ts', 'app.config.js', 'package-lock.json'].map((file) => join(root, file))].every(
    (file) => statSync(file).mtimeMs < built,
  );
}
