const { getDefaultConfig } = require('expo/metro-config');
const path = require('node:path');
const root = path.resolve(__dirname, '../..');
const config = getDefaultConfig(__dirname);
// Keeps the cache in the project, as the app's own configuration does. Using that one would speed up this app, too.
const [{ constructor: FileStore }] = config.cacheStores;
const cache = path.join(root, '.build', 'cache', 'empty');
Object.assign(config, { cacheStores: [new FileStore({ root: cache })], fileMapCacheDirectory: cache });
config.watchFolders = [path.join(root, 'node_modules')];
config.resolver.nodeModulesPaths = [path.join(root, 'node_modules')];
module.exports = config;
