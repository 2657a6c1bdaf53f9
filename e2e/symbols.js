// Node gives these to its own code only, not to the tests' world; the browser's driver needs them for pages in pages.
for (const name of ['dispose', 'asyncDispose']) {
  if (!Symbol[name]) Object.defineProperty(Symbol, name, { value: Symbol.for(`Symbol.${name}`) });
}
