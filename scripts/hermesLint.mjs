// The types and the browser know these, the phone's engine doesn't, or not in every version: the app would fail only there.
const message = 'Android runs Hermes, which lacks this. What only a browser does belongs in a .web file.';

/**
 * Splits at line breaks as well as blanks. Without `trim`, the break that opens the longer lists
 * would give an empty first name.
 */
const words = (text) => text.trim().split(/\s+/);

/**
 * Only uses that reach the global are refused: a parameter or local variable called `name` or
 * `status` passes, since the rule goes by scope.
 */
const globals = words(`
  window document navigator location history screen self top parent origin name event status open close confirm prompt
  localStorage sessionStorage indexedDB caches crypto matchMedia getComputedStyle addEventListener removeEventListener
  innerWidth innerHeight DOMParser XMLSerializer Image Audio OffscreenCanvas createImageBitmap Worker WebAssembly
  BroadcastChannel MessageChannel EventSource Notification ResizeObserver MutationObserver IntersectionObserver
  CompressionStream DecompressionStream FinalizationRegistry SharedArrayBuffer Atomics Iterator Temporal Buffer`);

/**
 * The key is the object, the text its properties, parted by blanks. Promise thus gives two
 * entries, `Promise.try` and `Promise.withResolvers`. The rule compares the written name of the
 * object, so `groupBy` on anything but Object or Map passes.
 */
const statics = {
  Array: 'fromAsync',
  Object: 'groupBy',
  Map: 'groupBy',
  Promise: 'try withResolvers',
  RegExp: 'escape',
  URL: 'createObjectURL revokeObjectURL',
  Uint8Array: 'fromBase64 fromHex',
  Intl: 'DisplayNames DurationFormat ListFormat Locale PluralRules RelativeTimeFormat Segmenter supportedValuesOf',
};

/**
 * These are refused on whatever object they stand, because the rule sees names and no types. A
 * method of our own called `union` or `difference` would be reported too, so a name belongs here
 * only if the app doesn't use it for something else.
 */
const methods = words(`
  toSorted union intersection difference symmetricDifference isSubsetOf isSupersetOf isDisjointFrom
  isWellFormed toWellFormed formatRange throwIfAborted`);

/** For all that runs on the phone. */
export const hermesLint = {
  files: ['{app,KorvaneLib,platform}/**/*.{ts,tsx}'],
  ignores: [
    '**/*.{web,test}.*',
    // Only browsers, or Node, load these.
    'app/gallery/**',
    'platform/{browserFeed,database/browserFiles,secrets/webCipher,files/appFolder}.ts',
  ],
  rules: {
    'no-restricted-globals': ['error', ...globals.map((name) => ({ name, message }))],
    'no-restricted-properties': [
      'error',
      ...Object.entries(statics).flatMap(([object, names]) =>
        words(names).map((property) => ({ object, property, message })),
      ),
      ...methods.map((property) => ({ property, message })),
      ...words('localeCompare toLocaleLowerCase toLocaleUpperCase').map((property) => ({
        property,
        message:
          'Hermes asks Java anew at every call, which is slow in a list: take compareNames or toLowerCase.',
      })),
      { object: 'Image', property: 'getSize', message: 'Take pictureSize: it knows data addresses too.' },
    ],
  },
};
