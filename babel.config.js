/** Everything in `app` that is not one of the levels below the areas. */
const area = /^@\/app\/(?!(constants|strings|store|kit|widgets)\/)/;

module.exports = function (api) {
  api.cache(true);
  // Under Jest, too, an area loads when it is first used. The bundler has its own way: see metro.config.js.
  return { presets: [['babel-preset-expo', { lazyImports: (name) => area.test(name) }]] };
};
