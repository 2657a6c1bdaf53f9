require('./testing/endWorkerAtOnce');
const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

/** The app ends with its test file, and as on a phone its delays end with it: an upload in two seconds, a toast. */
module.exports = class extends ReactNativeEnvironment {
  delays = new Set();
  hasEnded = false;

  async setup() {
    await super.setup();
    const start = (...args) => {
      const delay = setTimeout(...args);
      // What was still on its way at the end may ask for another.
      if (this.hasEnded) clearTimeout(delay);
      else this.delays.add(delay);
      return delay;
    };
    this.global.setTimeout = Object.defineProperties(start, Object.getOwnPropertyDescriptors(setTimeout));
  }

  async teardown() {
    this.hasEnded = true;
    this.delays.forEach(clearTimeout);
    this.delays.clear();
    await super.teardown();
  }
};
