import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildWeb, filesOf, releaseFolder } from './build.mjs';
import { firebaseHosting } from './hosting.mjs';
import { fail, installLibraries, root, run } from './install.mjs';
import { authDomain, publisherValues } from './publisher.mjs';

const { QUILLORA_FIREBASE, QUILLORA_ANDROID_CERTIFICATES = '', QUILLORA_APPLE_TEAM } = publisherValues;
const ID = 'cl.quillora.app';

/** Writes the files that the domain needs so that links open the app instead of the browser. */
function tieLinks(release) {
  const folder = join(release, '.well-known');
  mkdirSync(folder, { recursive: true });
  const write = (name, content) => writeFileSync(join(folder, name), JSON.stringify(content, null, 2));
  const certificates = QUILLORA_ANDROID_CERTIFICATES.split(/[\s,]+/).filter(Boolean);
  if (certificates.length > 0) {
    const target = { namespace: 'android_app', package_name: ID, sha256_cert_fingerprints: certificates };
    write('assetlinks.json', [{ relation: ['delegate_permission/common.handle_all_urls'], target }]);
  }
  if (QUILLORA_APPLE_TEAM) {
    const details = [{ appIDs: [`${QUILLORA_APPLE_TEAM}.${ID}`], components: [{ '/': '/*' }] }];
    write('apple-app-site-association', { applinks: { details } });
  }
}

const runQuietly = async (args, env) => {
  const { ok, output } = await run('npx', args, { stdio: 'pipe', env });
  if (!ok) fail(`${output}\nThis version is no release yet: see above. dist/web stays as it was.`);
};

/** Opens what earlier releases have left on phones with this version. */
const tryWithEarlierReleases = () => runQuietly(['jest', 'src/app/earlierReleases', 'scripts/questionChecks']);

/** What this release leaves on phones, and the questions that it has: later versions are tried with them. */
const records = ['src/app/earlierReleases', 'src/content/questions/published.json'];

async function writeRecords() {
  // With the minute, so that a second release on the same day doesn't replace the first one's file.
  const now = new Date().toISOString().slice(0, 16).replace(':', '');
  await runQuietly(['jest', 'src/app/earlierReleases'], { QUILLORA_ADD_RELEASE: now });
  await runQuietly(['tsx', 'scripts/questions.ts', '--publish']);
}

async function toCommit() {
  const { ok, output } = await run('git', ['status', '--short', '--', ...records], { stdio: 'pipe' });
  if (!ok || !output) return '';
  return `
Later versions have to be tried with this one. Commit these files together with it, or undo them if no student gets it:
${output}`;
}

await installLibraries();
await tryWithEarlierReleases();
const isBuilt = await buildWeb({
  target: releaseFolder,
  values: publisherValues,
  complete: async (folder) => {
    tieLinks(folder);
    await writeRecords();
  },
});
if (!isBuilt) fail('The release could not be built: see above.');
writeFileSync(
  join(root, 'dist', 'firebase.json'),
  JSON.stringify(firebaseHosting(filesOf(releaseFolder), authDomain), null, 2),
);
console.log(`
The web app is in dist/web${QUILLORA_FIREBASE === 'none' ? ', for guests alone' : ''}. Look at it with npm run preview.
${await toCommit()}`);
