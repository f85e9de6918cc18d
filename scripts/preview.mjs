import { existsSync } from 'node:fs';
import { releaseFolder } from './build.mjs';
import { fail } from './install.mjs';
import { openInBrowser } from './openInBrowser.mjs';
import { authDomain } from './publisher.mjs';

// Not at the address of `npm start`: a browser would take the accounts of one for those of the other.
const port = Number(process.env.PORT ?? 8320);

if (!existsSync(releaseFolder)) fail('There is no release yet: npm run build makes one.');
await openInBrowser(releaseFolder, { port, authDomain });
