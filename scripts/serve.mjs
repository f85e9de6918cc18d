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

/** Protects against websites that point their own domain at this machine: they could read the data otherwise. */
const OWN_HOST = /^(localhost|127\.0\.0\.1)(:\d+)?$/i;

const OWN_ADDRESS = /^(::1|(::ffff:)?127\.[\d.]+)$/;

/** The requested address. Undefined if the request is for another host or comes from another machine. */
export function addressOf({ url, headers: { host = '' }, socket: { remoteAddress = '' } }) {
  const address = `http://${host}${url.startsWith('/') ? url : '/'}`;
  const isOwn = OWN_HOST.test(host) && OWN_ADDRESS.test(remoteAddress);
  return isOwn && URL.canParse(address) ? new URL(address) : undefined;
}

/** Undefined if there is no such file, or it lies outside the folder. */
function fileAt(folder, path) {
  try {
    const file = join(folder, decodeURIComponent(path));
    return file.startsWith(folder + sep) && statSync(file).isFile() ? file : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Serves a built app, and the local cloud at the same address, to this machine only. Addresses without a file open the
 * app.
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
    if (!content) return response.writeHead(404).end(); // A new build is just replacing the folder.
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
