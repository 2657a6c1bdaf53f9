// The phone's own decoder is written out in full and takes a tenth of the week.
Object.defineProperty(globalThis, 'TextDecoder', { value: require('node:util').TextDecoder });
