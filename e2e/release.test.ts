import { readdirSync, readFileSync, statSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { guest, seedDevice } from './deviceStorage';
import { openPhone } from './student';

type Release = Map<string, string | Buffer>;

const folder = join(__dirname, '..', 'dist', 'web');
const first: Release = new Map(
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => statSync(join(folder, file)).isFile())
    .map((file) => [`/${file.replaceAll('\\', '/')}`, readFileSync(join(folder, file))]),
);
first.set('/', first.get('/index.html') ?? '');

const MAIN = /\/index-\w+\.js/g;
/** The next release: its main script has another name, as after every change. */
const next: Release = new Map(
  [...first].map(([path, content]) => {
    const isText = ['/', '/index.html', '/service-worker.js'].includes(path);
    return [path.replace(MAIN, '/index-next.js'), isText ? String(content).replace(MAIN, '/index-next.js') : content];
  }),
);

/** A web host with its ways. */
const host = { files: first, page: undefined as Release | undefined, status: 200, showsPageForMissing: false };
const types: Record<string, string> = { js: 'text/javascript', json: 'application/json', png: 'image/png' };
let server: Server;
let address = '';

beforeAll(async () => {
  server = createServer((request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://host');
    const isFile = /\.\w+$/.test(pathname);
    const file = isFile ? host.files.get(pathname) : (host.page ?? host.files).get('/');
    const isMissing = file === undefined && !host.showsPageForMissing;
    const type = file !== undefined && isFile ? types[pathname.split('.').at(-1) ?? ''] : 'text/html; charset=utf-8';
    response.writeHead(isMissing ? 404 : host.status, { 'Content-Type': type ?? 'application/octet-stream' });
    response.end(host.status === 200 && !isMissing ? (file ?? host.files.get('/')) : 'No');
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  address = `http://localhost:${(server.address() as AddressInfo).port}`;
});
afterAll(() => server.close());
beforeEach(() => Object.assign(host, { files: first, page: undefined, status: 200, showsPageForMissing: false }));

/** A guest who has opened the first release before. */
async function openPhoneWithApp() {
  const phone = await openPhone({ baseURL: address });
  const page = await phone.newPage();
  await page.goto('/');
  await page.evaluate(() => navigator.serviceWorker.ready);
  await seedDevice(page, guest);
  await page.close();
  return phone;
}

/** Opens the app, which knows its guest again, and tells which release that is. */
async function releaseOf(page: Page) {
  await page.goto('/app/practicar');
  await page.getByRole('button', { name: /^Matemática M1, \d+ preguntas/ }).waitFor();
  return page
    .locator('script[src*="index-next"]')
    .count()
    .then((count) => (count > 0 ? 'next' : 'first'));
}

/** The browser looks for a new release whenever the app opens; this waits until it has taken it in. */
const updated = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update().catch(() => undefined);
    const coming = registration.installing;
    if (coming) await new Promise((done) => coming.addEventListener('statechange', done));
    return registration.waiting !== null;
  });

test('a release that is still being uploaded keeps nobody out, and is there once it is whole', async () => {
  const phone = await openPhoneWithApp();
  const half = new Map(next);
  for (const path of next.keys()) if (path.includes('index-next')) half.delete(path);
  Object.assign(host, { files: half, showsPageForMissing: true });
  const page = await phone.newPage();
  expect(await releaseOf(page)).toBe('first');
  expect(await updated(page)).toBe(false);
  await page.reload();
  expect(await releaseOf(page)).toBe('first');
  host.files = next;
  expect(await releaseOf(page)).toBe('next');
});

test.each([503, 404])('a host that answers %d is as good as none', async (status) => {
  const phone = await openPhoneWithApp();
  host.status = status;
  expect(await releaseOf(await phone.newPage())).toBe('first');
});

test('a host that hands out the old page for minutes leaves no device without the app', async () => {
  const phone = await openPhoneWithApp();
  Object.assign(host, { files: next, page: first });
  const page = await phone.newPage();
  expect(await releaseOf(page)).toBe('first');
  expect(await updated(page)).toBe(false);
  await phone.setOffline(true);
  expect(await releaseOf(page)).toBe('first');
  await phone.setOffline(false);
  host.page = undefined;
  expect(await releaseOf(page)).toBe('next');
  expect(await updated(page)).toBe(true);
  await page.close();
  await phone.setOffline(true);
  await releaseOf(await phone.newPage()); // Whichever it is: the browser takes its time to change over.
});

test('an app that is open while a release comes goes on, also where it has not been yet', async () => {
  const phone = await openPhoneWithApp();
  const page = await phone.newPage();
  expect(await releaseOf(page)).toBe('first');
  host.files = next;
  expect(await updated(page)).toBe(true);
  await page.getByRole('button', { name: /^Matemática M1, / }).tap();
  await page.getByRole('heading', { name: 'Temas', exact: true }).waitFor();
  expect(await releaseOf(page)).toBe('next');
});
