import { spawn } from 'node:child_process';
import { fail } from './install.mjs';
import { serve } from './serve.mjs';

/** Serves a built app until the process ends, and opens it in the user's browser. */
export async function openInBrowser(folder, { port, ...options }) {
  const { url } = await serve(folder, { port, ...options }).catch((error) =>
    fail(
      error.code === 'EADDRINUSE'
        ? `Port ${port} is taken: Quillora may be open already at http://localhost:${port}. PORT=8322 before the command takes another one.`
        : String(error),
    ),
  );
  console.log(`Quillora is open at ${url} (Ctrl+C ends it).`);
  const opener = { darwin: ['open'], win32: ['cmd', '/c', 'start'] }[process.platform] ?? ['xdg-open'];
  // Fails on a machine without a desktop: the printed address is enough there.
  spawn(opener[0], [...opener.slice(1), url], { stdio: 'ignore' }).on('error', () => undefined);
}
