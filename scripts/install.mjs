// Runs on a machine that has Node and nothing else: only Node's own modules here.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

export const isWindows = process.platform === 'win32';
/** Windows finds npm's commands only through a shell, which takes a path with a blank for two. */
export const shellArgs = (args) => (isWindows ? args.map((arg) => `"${arg}"`) : args);

/** Runs a command of npm or of an installed package; answers whether it ended well. */
export function run(command, args, { cwd = root, env = {}, stdio = 'inherit' } = {}) {
  const result = spawnSync(command, shellArgs(args), {
    cwd,
    stdio,
    encoding: 'utf8',
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
    shell: isWindows,
  });
  return { ok: result.status === 0, output: `${result.stdout ?? ''}${result.stderr ?? ''}` };
}

/** Installs the libraries of the lock file unless exactly these are there. */
export function installLibraries() {
  const [major] = process.versions.node.split('.').map(Number);
  if (major < 20) fail(`Quillora needs Node 20 or newer; this is ${process.version}.`);
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const mark = join(root, 'node_modules', '.installed-lock');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  console.log('Installing libraries…');
  if (!run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']).ok)
    fail('The libraries could not be installed.');
  writeFileSync(mark, wanted);
}

export function fail(sentence) {
  console.error(sentence);
  process.exit(1);
}
