import { join } from 'node:path';
import { openCloud } from '../cloud/cloud.mjs';
import { root } from './install.mjs';
import { addressOf } from './serve.mjs';

const cloud = openCloud({ folders: [join(root, '.cloud', 'dev')], log: console.log });

/** Answers requests for the cloud. Returns whether this was one. */
export async function respond(request, response) {
  const url = addressOf(request);
  return url !== undefined && cloud.respond(request, response, url);
}
