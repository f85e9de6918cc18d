import { createReadStream, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { headersOf } from './hosting.mjs';

const TYPES = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.css': 'text/css; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
};

function pathOf(url) {
  try {
    return normalize(decodeURIComponent(new URL(url, 'http://localhost').pathname));
  } catch {
    return '/'; // An address that can't be read opens the app, as every unknown one does.
  }
}

/**
 * Serves a built app on this machine only, and its cloud at the same address. Every address without a file of its own
 * opens the app.
 *
 * @param {string} folder
 * @param {{ port?: number, cloud?: { respond: Function } }} [options]
 */
export function serve(folder, { port = 0, cloud } = {}) {
  const server = createServer(async (request, response) => {
    if (await cloud?.respond(request, response)) return;
    const path = pathOf(request.url ?? '/');
    const asked = join(folder, path);
    const isFile = asked.startsWith(folder) && statSync(asked, { throwIfNoEntry: false })?.isFile();
    if (!isFile && extname(path)) {
      response.writeHead(404).end();
      return;
    }
    const file = isFile ? asked : join(folder, 'index.html');
    const content = createReadStream(file);
    content.once('error', () => response.writeHead(404).end()); // The app is being built anew.
    content.once('open', () => {
      response.writeHead(200, {
        ...headersOf(path),
        'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
      });
      content.pipe(response);
    });
  });
  return new Promise((done, failed) => {
    server.once('error', failed);
    server.listen(port, '127.0.0.1', () =>
      done({ url: `http://localhost:${server.address().port}`, close: () => new Promise((end) => server.close(end)) }),
    );
  });
}
