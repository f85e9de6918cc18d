import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root, run } from './install.mjs';

const BUILD = '42';
/** Everything that a phone may be asked for. */
const permissions = ['INTERNET', 'VIBRATE', 'POST_NOTIFICATIONS', 'RECEIVE_BOOT_COMPLETED'];
const wanted = [
  ['the sign of its notices', 'AndroidManifest.xml', /default_notification_icon" android:resource="@drawable/],
  ['links on quillora://', 'AndroidManifest.xml', /android:scheme="quillora"/],
  ['colour schemes without a restart', 'AndroidManifest.xml', /configChanges="[^"]*uiMode/],
  ['its launch screen', 'res/values/styles.xml', /windowBackground">@drawable\/launch_screen</],
  ['its build number', '../../build.gradle', new RegExp(`versionCode ${BUILD}\\b`)],
];

/** Generates the Android project beside the app, looks at what a phone will be told and throws it away. */
export function checkNativeProject() {
  const folder = mkdtempSync(join(tmpdir(), 'quillora-native-'));
  try {
    for (const name of ['package.json', 'app.config.js', 'index.ts', 'assets', 'scripts']) {
      cpSync(join(root, name), join(folder, name), { recursive: true });
    }
    symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'), 'junction');
    const made = run('npx', ['expo', 'prebuild', '--platform', 'android', '--no-install'], {
      cwd: folder,
      stdio: 'pipe',
      env: { CI: '1', QUILLORA_BUILD_NUMBER: BUILD },
    });
    if (!made.ok) return [made.output];
    const main = join(folder, 'android/app/src/main');
    const textOf = (file) => readFileSync(join(main, file), 'utf8');
    const asked = [...textOf('AndroidManifest.xml').matchAll(/<uses-permission [^>]*permission\.(\w+)"([^>]*)>/g)]
      .filter(([, , rest]) => !rest.includes('tools:node="remove"'))
      .map(([, name]) => name);
    return [
      ...wanted.filter(([, file, pattern]) => !pattern.test(textOf(file))).map(([what]) => `It lacks ${what}.`),
      ...permissions.filter((name) => !asked.includes(name)).map((name) => `It lacks the permission ${name}.`),
      ...asked.filter((name) => !permissions.includes(name)).map((name) => `It asks for ${name}, which nothing uses.`),
    ].map((fault) => `The Android project: ${fault}`);
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
