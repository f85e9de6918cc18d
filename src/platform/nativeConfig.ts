import type { NativeConfig } from './nativeConfig.types';

// The bundler puts it in the place of this variable; the library that reads it on phones would only delay the start.
const { version, extra } = JSON.parse(process.env.APP_MANIFEST ?? '{}');

/** What `app.config.js` gave this build. */
export const nativeConfig: NativeConfig = { appVersion: version, ...extra };
