const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

// A worker that ends by itself first takes its heap apart. On a busy machine that outlasts the half second that Jest
// gives it, and Jest suspects a leak. `beforeExit` comes only when nothing is left to wait for, so real ones still show.
if (process.send) process.once('beforeExit', () => process.exit());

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
