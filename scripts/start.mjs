import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { openCloud } from '../cloud/cloud.mjs';
import { buildWeb, webFolder, webIsCurrent } from './build.mjs';
import { fail, installLibraries, root } from './install.mjs';
import { serve } from './serve.mjs';

/** Always the same: a browser keeps a student's record by address. */
const USUAL_PORT = 8321;
const port = Number(process.env.PORT ?? USUAL_PORT);

await installLibraries();
if (!webIsCurrent()) {
  console.log('Building Quillora (about half a minute)…');
  if (!(await buildWeb({ quiet: true }))) fail('Quillora could not be built: see above.');
}
/** Accounts and what they keep in the cloud, for as long as this folder is there; another port has a copy of its own. */
const kept = join(root, '.cloud');
const cloud = openCloud({ folders: port === USUAL_PORT ? [kept] : [kept, join(kept, `${port}`)], log: console.log });
const { url } = await serve(webFolder, { port, cloud }).catch((error) =>
  fail(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is taken: Quillora may be open already at http://localhost:${port}. Another port: PORT=8322 npm start`
      : String(error),
  ),
);
for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => {
    cloud.save();
    process.exit();
  });
console.log(`Quillora is open at ${url} (Ctrl+C ends it).`);
const opener = { darwin: ['open'], win32: ['cmd', '/c', 'start'] }[process.platform] ?? ['xdg-open'];
spawn(opener[0], [...opener.slice(1), url], { stdio: 'ignore' }).on('error', () => undefined); // Without a desktop the address above is enough.
