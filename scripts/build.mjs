import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { root, run } from './install.mjs';

export const webFolder = join(root, 'dist', 'web');

const ownCloud = { QUILLORA_FIREBASE: '{"apiKey":"local","projectId":"quillora"}', QUILLORA_CLOUD_ADDRESS: '/' };

/** On this machine the app finds its cloud at the address that it is opened from, unless it is given a project. */
const buildValues = (isRelease = false) => ({
  ...(isRelease || process.env.QUILLORA_FIREBASE ? {} : ownCloud),
  ...Object.fromEntries(Object.entries(process.env).filter(([name]) => name.startsWith('QUILLORA_'))),
});
const valuesFile = join(root, 'dist', 'web-values.json');

/** Builds the app for browsers; `false` when the build failed. The one before is served until then. */
export async function buildWeb({ quiet = false, isRelease = false } = {}) {
  const folder = `${webFolder}-new`;
  rmSync(folder, { recursive: true, force: true });
  // The bundler keeps build values from run to run unless it starts from a clean cache.
  const args = ['expo', 'export', '--platform', 'web', '--clear', '--output-dir', folder];
  const built = await run('npx', args, {
    stdio: quiet ? 'pipe' : 'inherit',
    env: { CI: '1', NODE_ENV: 'production', ...buildValues(isRelease) },
  });
  if (built.ok) {
    makeOffline(folder);
    rmSync(webFolder, { recursive: true, force: true });
    renameSync(folder, webFolder);
    writeFileSync(valuesFile, JSON.stringify(buildValues(isRelease)));
  }
  if (!built.ok && quiet) console.error(built.output);
  return built.ok;
}

const filesOf = (folder) =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) =>
    entry.isDirectory() ? filesOf(join(folder, entry.name)) : [join(folder, entry.name)],
  );

/** Lets a browser that has opened the app once open it again without a network. */
function makeOffline(folder) {
  const files = filesOf(folder)
    .map((file) => `/${relative(folder, file).split(sep).join('/')}`)
    .filter((file) => !['/index.html', '/metadata.json'].includes(file));
  const worker = readFileSync(join(root, 'scripts', 'serviceWorker.js'), 'utf8');
  writeFileSync(join(folder, 'service-worker.js'), worker.replace('__FILES__', JSON.stringify(['/', ...files])));
}

/** True when nothing that goes into the app has changed since the last build, its values included. */
export function webIsCurrent() {
  const page = join(webFolder, 'service-worker.js');
  if (!existsSync(page) || !existsSync(valuesFile)) return false;
  if (readFileSync(valuesFile, 'utf8') !== JSON.stringify(buildValues())) return false;
  const built = statSync(page).mtimeMs;
  const sources = ['src', 'public', 'scripts'].flatMap((folder) => filesOf(join(root, folder)));
  return [
    ...sources,
    ...['index.ts', 'app.config.js', 'metro.config.js', 'package-lock.json'].map((file) => join(root, file)),
  ].every((file) => statSync(file).mtimeMs < built);
}
