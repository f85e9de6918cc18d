const { getDefaultConfig } = require('expo/metro-config');
const path = require('node:path');
const root = path.resolve(__dirname, '../..');
const config = getDefaultConfig(__dirname);
const { cacheStores, fileMapCacheDirectory } = require(path.join(root, 'metro.config.js'));
Object.assign(config, { cacheStores, fileMapCacheDirectory });
config.watchFolders = [path.join(root, 'node_modules')];
config.resolver.nodeModulesPaths = [path.join(root, 'node_modules')];
module.exports = config;
