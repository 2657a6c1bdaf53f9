const ts = require('typescript');

/**
 * Tests hand functions to the page, which get there as text. So they are only stripped of their types: a compiler's
 * helper functions don't exist in the page.
 */
module.exports = {
  process: (source, fileName) => ({
    code: ts.transpileModule(source, {
      fileName,
      compilerOptions: {
        module: ts.ModuleKind.CommonJS,
        target: ts.ScriptTarget.ES2022,
        esModuleInterop: true,
        inlineSourceMap: true,
        inlineSources: true,
      },
    }).outputText,
  }),
};
