import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildWeb, filesOf, releaseFolder } from './build.mjs';
import { firebaseHosting } from './hosting.mjs';
import { fail, installLibraries, root, run } from './install.mjs';
import { authDomain, publisherValues } from './publisher.mjs';

const { QUILLORA_FIREBASE, QUILLORA_ANDROID_CERTIFICATES = '', QUILLORA_APPLE_TEAM } = publisherValues;
const ID = 'cl.quillora.app';

/** Writes the files that the domain needs so that links open the app instead of the browser. */
function tieLinks() {
  const folder = join(releaseFolder, '.well-known');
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

/** Stores what this release leaves on phones: tests open it with all later versions. */
async function addToEarlierReleases() {
  // With the minute, so that a second release on the same day doesn't replace the first one's file.
  const now = new Date().toISOString().slice(0, 16).replace(':', '');
  const { ok, output } = await run('npx', ['jest', 'src/app/earlierReleases'], {
    stdio: 'pipe',
    env: { QUILLORA_ADD_RELEASE: now },
  });
  if (!ok) fail(output);
}

await installLibraries();
if (!(await buildWeb({ target: releaseFolder, values: publisherValues })))
  fail('The release could not be built: see above.');
tieLinks();
await addToEarlierReleases();
writeFileSync(
  join(root, 'dist', 'firebase.json'),
  JSON.stringify(firebaseHosting(filesOf(releaseFolder), authDomain), null, 2),
);
console.log(`
The web app is in dist/web${QUILLORA_FIREBASE === 'none' ? ', for guests alone' : ''}. Look at it with npm run preview.`);
