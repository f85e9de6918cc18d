import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root, run } from './install.mjs';

const wanted = [
  ['the vibration permission', /android\.permission\.VIBRATE"\/>/],
  ['leave to remind', /android\.permission\.POST_NOTIFICATIONS"\/>/],
  ['reminders after the phone was off', /android\.permission\.RECEIVE_BOOT_COMPLETED"\/>/],
  ['the sign of its notices', /default_notification_icon" android:resource="@drawable/],
  ['links on quillora://', /android:scheme="quillora"/],
  ['colour schemes without a restart', /configChanges="[^"]*uiMode/],
];
const unwanted = ['SYSTEM_ALERT_WINDOW', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'];

/** Generates the Android project beside the app, looks at what a phone will be told and throws it away. */
export function checkNativeProject() {
  const folder = mkdtempSync(join(tmpdir(), 'quillora-native-'));
  try {
    for (const name of ['package.json', 'app.config.js', 'index.ts', 'assets']) {
      cpSync(join(root, name), join(folder, name), { recursive: true });
    }
    symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'), 'junction');
    const made = run('npx', ['expo', 'prebuild', '--platform', 'android', '--no-install'], {
      cwd: folder,
      stdio: 'pipe',
      env: { CI: '1' },
    });
    if (!made.ok) return [made.output];
    const manifest = readFileSync(join(folder, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
    return [
      ...wanted.filter(([, pattern]) => !pattern.test(manifest)).map(([what]) => `The Android project lacks ${what}.`),
      ...unwanted
        .filter((name) => new RegExp(`${name}"(?![^>]*tools:node="remove")`).test(manifest))
        .map((name) => `The Android project asks for ${name}, which nothing uses.`),
    ];
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
