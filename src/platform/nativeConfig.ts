import type { NativeConfig } from './nativeConfig.types';

// The bundler replaces this variable with its value. The library that reads it on phones would only delay the start.
const { version, extra } = JSON.parse(process.env.APP_MANIFEST ?? '{}');

/** The values that `app.config.js` gives this build. */
export const nativeConfig: NativeConfig = { appVersion: version, ...extra };
