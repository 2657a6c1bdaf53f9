const { default: Runtime } = require('jest-runtime');

/** Packages that keep something for the app, and so are each phone's own. All others are loaded once, for all phones. */
const OWN_PACKAGES = /^(.*\/node_modules\/)?@react-native-async-storage\//;

const isPackage = (name) => !/^(\.|\/|@\/)/.test(name) || name.includes('/node_modules/');
const isShared = (name) => isPackage(name) && !OWN_PACKAGES.test(name);

/**
 * Lets several phones live in one process. What is loaded inside `jest.isolateModules` stays a world of its own; what
 * one of its modules loads later, as the areas of the app are, joins that world.
 */
module.exports = class extends Runtime {
  among({ modules, mocks }, work) {
    const { _isolatedModuleRegistry, _isolatedMockRegistry } = this;
    this._isolatedModuleRegistry = modules;
    this._isolatedMockRegistry = mocks;
    try {
      return work();
    } finally {
      Object.assign(this, { _isolatedModuleRegistry, _isolatedMockRegistry });
    }
  }

  isolateModules(work) {
    this.among({ modules: new Map(), mocks: new Map() }, work);
  }

  _createRequireImplementation(from, options) {
    const load = super._createRequireImplementation(from, options);
    if (options?.isInternalModule) return load;
    const world = () => ({ modules: this._isolatedModuleRegistry, mocks: this._isolatedMockRegistry });
    const shared = { modules: null, mocks: null };
    const own = isShared(from.filename) ? shared : world();
    const loadInWorld = (name) => {
      // The play itself is in no phone's world, and loads into the one that it has just opened.
      const joined = own.modules || isShared(from.filename) ? own : world();
      return this.among(isShared(name) ? shared : joined, () => load(name));
    };
    return Object.assign(loadInWorld, load, {
      /** For the world that has just been opened. */
      setTimers: (timer) => (this._isolatedModuleRegistry.timer = timer),
      timer: (...delay) => (own.modules?.timer ?? this._environment.global.setTimeout)(...delay),
    });
  }

  /** A phone's timers stand still while it is locked, and no other's. */
  createScriptFromCode(source, filename) {
    const ownTimer = '\nfunction setTimeout(...delay) { return require.timer(...delay); }';
    return super.createScriptFromCode(isPackage(filename) ? source : source + ownTimer, filename);
  }
};
