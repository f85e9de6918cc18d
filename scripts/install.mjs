// Import only Node's own modules here: this runs before the libraries are installed.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { constants, setPriority } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** The oldest version that the bundler supports. */
const OLDEST_NODE = '20.19.4';
if (process.versions.node.localeCompare(OLDEST_NODE, undefined, { numeric: true }) < 0)
  fail(`Quillora needs Node ${OLDEST_NODE} or newer; this is ${process.version}.`);

export const isWindows = process.platform === 'win32';
/** On Windows, npm's commands need a shell, which would split paths at spaces without these quotes. */
const shellArgs = (args) => (isWindows ? args.map((arg) => `"${arg}"`) : args);

/** Leaves out the values of a release: tests and local builds must not reach the real project with its students. */
const withoutPublisher = () =>
  Object.fromEntries(Object.entries(process.env).filter(([name]) => !name.startsWith('QUILLORA_')));

/**
 * Runs a command of npm or of an installed package, and returns whether it succeeded. Build values have to be passed in
 * `env`. `hasLowPriority` gives it a lower priority than other processes. After `timeout` milliseconds it is ended.
 */
export const run = (command, args, { cwd = root, env = {}, stdio = 'inherit', hasLowPriority = false, timeout } = {}) =>
  new Promise((done) => {
    let output = '';
    const child = spawn(command, shellArgs(args), {
      cwd,
      stdio,
      env: { ...withoutPublisher(), EXPO_NO_DOTENV: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
      shell: isWindows,
      timeout,
      killSignal: 'SIGKILL',
    });
    if (hasLowPriority && child.pid) setPriority(child.pid, constants.priority.PRIORITY_BELOW_NORMAL);
    for (const stream of [child.stdout, child.stderr])
      stream?.setEncoding('utf8').on('data', (text) => {
        output += text;
      });
    child.on('error', (error) => done({ ok: false, output: String(error) }));
    child.on('close', (status) => done({ ok: status === 0, output }));
  });

/** Installs the libraries, unless exactly those of the lock file are installed already. */
export async function installLibraries() {
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const mark = join(root, 'node_modules', '.installed-lock');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  if (!(await runNpmCi())) fail('The libraries could not be installed.');
  writeFileSync(mark, wanted);
}

/**
 * npm can wait for ever for a download that has stopped. A further try has more time, in case the network is only slow,
 * and keeps what the earlier ones downloaded. On Windows, a time limit would end only npm's shell and leave npm running.
 */
async function runNpmCi() {
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error', '--fetch-timeout=60000'];
  for (const minutes of [5, 10, 20]) {
    console.log('Installing libraries…');
    const { ok } = await run('npm', args, { timeout: isWindows ? undefined : minutes * 60_000 });
    if (ok) return true;
  }
  return false;
}

export function fail(sentence) {
  console.error(sentence);
  process.exit(1);
}
