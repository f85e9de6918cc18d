import { join } from 'node:path';
import { openCloud } from '../cloud/cloud.mjs';
import { buildWeb, webFolder, webIsCurrent } from './build.mjs';
import { fail, installLibraries, root } from './install.mjs';
import { openInBrowser } from './openInBrowser.mjs';

/** Always the same port, since browsers keep a student's record separately for each address. */
const USUAL_PORT = 8321;
const port = Number(process.env.PORT ?? USUAL_PORT);

await installLibraries();
if (!webIsCurrent()) {
  console.log('Building Quillora (about half a minute)…');
  if (!(await buildWeb({ quiet: true }))) fail('Quillora could not be built: see above.');
}
/** The local cloud's accounts and documents. Another port than the usual one gets its own copy. */
const kept = join(root, '.cloud');
const cloud = openCloud({ folders: port === USUAL_PORT ? [kept] : [kept, join(kept, `${port}`)], log: console.log });
for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => {
    cloud.save();
    process.exit();
  });
await openInBrowser(webFolder, { port, cloud });
