/** Everything in `app` that is not one of the levels below the areas. */
const area = /^@\/app\/(?!(constants|strings|store|kit|widgets)\/)/;

module.exports = function (api) {
  api.cache(true);
  return {
    // Under Jest, too, an area loads when it is first used. The bundler has its own way: see metro.config.js.
    presets: [['babel-preset-expo', { lazyImports: (name) => area.test(name) }]],
    plugins: [['./scripts/packAsText.js', { files: ['powerbi-client/dist/powerbi.min.js'] }]],
  };
};
