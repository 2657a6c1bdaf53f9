const { getConfig } = require('expo/config');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file that the bundle carries as an asset.
config.resolver.assetExts.push('wasm');

// Only phones have that package; the browser gets a frame of our own.
const webView = require.resolve('./platform/webView/WebView.web.tsx');
config.resolver.resolveRequest = (context, name, platform) =>
  platform === 'web' && name === 'react-native-webview'
    ? { type: 'sourceFile', filePath: webView }
    : context.resolveRequest(context, name, platform);

// A module loads when one of its exports is first used, so that the start runs no area that isn't opened.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The bundler writes the build settings into the code that it keeps: other settings, other code.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp);

module.exports = config;
