const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The schema library brings its messages in fifty languages along: a fifth of the app's code, and no student reads them.
config.resolver.resolveRequest = (context, name, platform) =>
  name === '../locales/index.js' ? { type: 'empty' } : context.resolveRequest(context, name, platform);

// A module runs when it is first used, not when the app starts. In a browser each use also looks its import up, so that
// exports need no code of their own to stay up to date: a tenth less to run before the first screen.
process.env.EXPO_UNSTABLE_LIVE_BINDINGS = 'false';
config.transformer.getTransformOptions = async (_entries, { platform }) => ({
  transform: { experimentalImportSupport: platform === 'web', inlineRequires: true },
});

module.exports = config;
