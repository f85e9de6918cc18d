import { statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { extname, join, sep } from 'node:path';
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

/** A website that gave its own name this machine's address could read along otherwise. */
const OWN_HOST = /^(localhost|127\.0\.0\.1)(:\d+)?$/i;

const OWN_ADDRESS = /^(::1|(::ffff:)?127\.[\d.]+)$/;

/** Undefined when it isn't meant for this server, or comes from another machine. */
export function addressOf({ url, headers: { host = '' }, socket: { remoteAddress = '' } }) {
  const address = `http://${host}${url.startsWith('/') ? url : '/'}`;
  const isOwn = OWN_HOST.test(host) && OWN_ADDRESS.test(remoteAddress);
  return isOwn && URL.canParse(address) ? new URL(address) : undefined;
}

/** Undefined when no file has this path, or none can have it. */
function fileAt(folder, path) {
  try {
    const file = join(folder, decodeURIComponent(path));
    return file.startsWith(folder + sep) && statSync(file).isFile() ? file : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Serves a built app on this machine only, and its cloud at the same address. Every address without a file of its own
 * opens the app.
 *
 * @param {string} folder
 * @param {{ port?: number, cloud?: { respond: Function }, authDomain?: string }} [options]
 */
export function serve(folder, { port = 0, cloud, authDomain } = {}) {
  async function respond(request, response) {
    const url = addressOf(request);
    if (!url) return response.writeHead(400).end();
    if (await cloud?.respond(request, response, url)) return;
    const found = fileAt(folder, url.pathname);
    if (!found && extname(url.pathname)) return response.writeHead(404).end();
    const file = found ?? join(folder, 'index.html');
    const content = await readFile(file).catch(() => undefined);
    if (!content) return response.writeHead(404).end(); // The app is being built anew.
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    response.writeHead(200, { ...headersOf(url.pathname, authDomain), 'Content-Type': type }).end(content);
  }
  const server = createServer((request, response) =>
    respond(request, response).catch((error) => {
      console.error(error);
      response.destroy();
    }),
  );
  return new Promise((done, failed) => {
    server.once('error', failed);
    server.listen(port, '127.0.0.1', () =>
      done({ url: `http://localhost:${server.address().port}`, close: () => new Promise((end) => server.close(end)) }),
    );
  });
}
