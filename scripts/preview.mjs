import { existsSync } from 'node:fs';
import { releaseFolder } from './build.mjs';
import { fail } from './install.mjs';
import { openInBrowser } from './openInBrowser.mjs';
import { authDomain } from './publisher.mjs';

// Another port than `npm start`: at the same address, the browser would mix the accounts of the two.
const port = Number(process.env.PORT ?? 8320);

if (!existsSync(releaseFolder)) fail('There is no release yet: npm run build makes one.');
await openInBrowser(releaseFolder, { port, authDomain });
