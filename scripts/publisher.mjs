import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { fail, root } from './install.mjs';

/** The values of a release. Gradle and Xcode read this file too. */
const file = join(root, '.env');
if (existsSync(file)) process.loadEnvFile(file);

export const publisherValues = Object.fromEntries(
  Object.entries(process.env).filter(([name]) => name.startsWith('QUILLORA_')),
);

function projectOf({ QUILLORA_FIREBASE }) {
  if (!QUILLORA_FIREBASE || QUILLORA_FIREBASE === 'none') return {};
  try {
    return JSON.parse(QUILLORA_FIREBASE);
  } catch {
    return fail('QUILLORA_FIREBASE is no JSON: every name in it has its quotation marks.');
  }
}

/** The domain of the project's page for signing in with Google. */
export const { authDomain } = projectOf(publisherValues);
