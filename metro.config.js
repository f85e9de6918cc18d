const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The schema library brings its messages in fifty languages along: a fifth of the app's code, and no student reads them.
config.resolver.resolveRequest = (context, name, platform) =>
  name === '../locales/index.js' ? { type: 'empty' } : context.resolveRequest(context, name, platform);

// A module runs when it is first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } });

module.exports = config;
