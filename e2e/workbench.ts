import { execFileSync } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { openPhone } from './student';

const ADDRESS = 'https://workbench.test';
const root = join(__dirname, '..');
let folder = '';

/** Builds the pages in `workbench/`, on which tests use the interface kit. They aren't part of the app. */
export function buildWorkbench() {
  folder = mkdtempSync(join(tmpdir(), 'quillora-workbench-'));
  const args = ['--platform', 'web', '--dev', 'false', '--entry-file', 'e2e/workbench/index.tsx'];
  const output = ['--bundle-output', join(folder, 'index.js'), '--assets-dest', folder];
  execFileSync('npx', ['expo', 'export:embed', ...args, ...output], {
    cwd: root,
    stdio: 'pipe',
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', NODE_ENV: 'production', QUILLORA_FIREBASE: 'none' },
  });
}

export const removeWorkbench = () => rmSync(folder, { recursive: true, force: true });

interface Look extends BrowserContextOptions {
  scheme?: 'light' | 'dark';
  textSize?: 'normal' | 'extra_large';
}

export async function openWorkbench(
  name: string,
  { scheme = 'light', textSize = 'normal', ...options }: Look = {},
): Promise<Page> {
  const phone = await openPhone(options);
  const html = readFileSync(join(root, 'public', 'index.html'), 'utf8');
  await phone.route(`${ADDRESS}/**`, (route) => {
    const path = new URL(route.request().url()).pathname;
    const file = join(folder, path);
    if (path === '/') {
      const body = html.replace('</body>', '<script src="/index.js"></script></body>');
      return route.fulfill({ contentType: 'text/html', body });
    }
    return existsSync(file) ? route.fulfill({ path: file }) : route.fulfill({ status: 404 });
  });
  const page = await phone.newPage();
  await page.goto(`${ADDRESS}/#${name}/${scheme}/${textSize}`);
  await page.getByRole('button').first().waitFor();
  return page;
}
