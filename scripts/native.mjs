import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { isWindows, root, run } from './install.mjs';

const BUILD = '42';
const TEAM = 'ABCDE12345';
/** The only permissions that the Android app may ask for. */
const permissions = ['INTERNET', 'VIBRATE', 'POST_NOTIFICATIONS', 'RECEIVE_BOOT_COMPLETED'];

/** Matches a key with exactly one value, which may be in a list. */
const plistValue = (key, value) =>
  new RegExp(`<key>${key}</key>\\s*(<array>\\s*)?<string>${value}</string>(\\s*</array>)?\\s*<key>`);

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const wanted = {
  [MANIFEST]: {
    'the sign of its notices': /default_notification_icon" android:resource="@drawable/,
    'that Google gets no copy of what it keeps': /allowBackup="false"/,
    'links on quillora://': /android:scheme="quillora"/,
    'links on its address': /android:scheme="https" android:host="quillora.cl"/,
    'colour schemes without a restart': /configChanges="[^"]*uiMode/,
  },
  'android/app/src/main/java/cl/quillora/app/MainActivity.kt': { 'phones that stay upright': /ORIENTATION_PORTRAIT/ },
  'android/app/src/main/res/values/styles.xml': {
    'its launch screen': /windowBackground">@drawable\/launch_screen</,
    'its colour during a restart': /windowBackground">#/,
  },
  'ios/Quillora/AppDelegate.swift': { 'its colour during a restart': /rootView\.backgroundColor = / },
  'android/app/build.gradle': {
    'its build number': new RegExp(`versionCode ${BUILD}\\b`),
    'the key for the store': /storeFile file\(QUILLORA_UPLOAD_STORE_FILE\)/,
    'a release signed with it': /release \{[^}]*signingConfig signingConfigs\.findByName\('upload'\)/,
  },
  'ios/Quillora/Info.plist': {
    'Spanish as its language': plistValue('CFBundleDevelopmentRegion', 'es'),
    'Spanish as its only language': plistValue('CFBundleLocalizations', 'es'),
    'why it adds to the photos': plistValue('NSPhotoLibraryAddUsageDescription', 'Para [^<]+'),
    'phones that stay upright': plistValue('UISupportedInterfaceOrientations', 'UIInterfaceOrientationPortrait'),
    'links on quillora://': /<string>quillora<\/string>/,
  },
  'ios/Quillora/SplashScreen.storyboard': { 'its launch screen': /image="SplashScreen"[\s\S]*backgroundColor" red=/ },
  'ios/Quillora/Images.xcassets/SplashScreen.imageset/Contents.json': { 'the picture on it': /"launch.png"/ },
  'ios/Quillora.xcodeproj/project.pbxproj': { 'the team': new RegExp(`DEVELOPMENT_TEAM = "?${TEAM}\\b`) },
  'ios/Quillora/Quillora.entitlements': {
    'links on its address': /<string>applinks:quillora.cl</,
    'the sign-in with Apple': /<key>com.apple.developer.applesignin</,
  },
};

/** Generates both native projects in a temporary folder and returns what is wrong in their settings. */
export async function checkNativeProjects() {
  const folder = mkdtempSync(join(tmpdir(), 'quillora-native-'));
  try {
    for (const name of ['package.json', 'app.config.js', 'index.ts', 'assets', 'scripts']) {
      cpSync(join(root, name), join(folder, name), { recursive: true });
    }
    symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'), 'junction');
    const made = await run('npx', ['expo', 'prebuild', '--no-install'], {
      cwd: folder,
      stdio: 'pipe',
      env: { CI: '1', QUILLORA_BUILD_NUMBER: BUILD, QUILLORA_FIREBASE: 'none', QUILLORA_APPLE_TEAM: TEAM },
    });
    if (!made.ok) return [made.output];
    const textOf = (file) => readFileSync(join(folder, file), 'utf8');
    const asked = [...textOf(MANIFEST).matchAll(/<uses-permission [^>]*permission\.(\w+)"([^>]*)>/g)]
      .filter(([, , rest]) => !rest.includes('tools:node="remove"'))
      .map(([, name]) => name);
    return [
      ...Object.entries(wanted)
        .filter(([file]) => !(isWindows && file.startsWith('ios'))) // On Windows, Expo makes no project for iPhones.
        .flatMap(([file, parts]) =>
          Object.keys(parts)
            .filter((part) => !parts[part].test(textOf(file)))
            .map((part) => `${file} lacks ${part}.`),
        ),
      ...permissions.filter((name) => !asked.includes(name)).map((name) => `${MANIFEST} lacks ${name}.`),
      ...asked
        .filter((name) => !permissions.includes(name))
        .map((name) => `${MANIFEST} asks for ${name}, which nothing uses.`),
    ];
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
