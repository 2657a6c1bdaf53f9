/** Hooks that give the same thing at every drawing; of `useState`, its second element. */
const steady = new Set(['useRef', 'useAppDispatch']);

const madeAnew = new Set([
  'ObjectExpression',
  'ArrayExpression',
  'ArrowFunctionExpression',
  'FunctionExpression',
  'NewExpression',
]);

const isFunction = (node) => /^(ArrowFunctionExpression|Function(Expression|Declaration))$/.test(node?.type);

/** `['route', 'params', 'id']` of `route.params?.id`; nothing of any other kind of expression. */
function pathOf(node) {
  if (node.type === 'Identifier') return [node.name];
  if (node.type === 'ChainExpression' || node.type === 'TSNonNullExpression') return pathOf(node.expression);
  if (node.type === 'SpreadElement') return pathOf(node.argument);
  const above = node.type === 'MemberExpression' && !node.computed && pathOf(node.object);
  return above ? [...above, node.property.name] : null;
}

/** The longest path that begins with this name, short of a method that is called. */
function pathFrom(identifier) {
  let node = identifier;
  while (node.parent.type !== 'SpreadElement' && pathOf(node.parent)) {
    if (node.parent.parent.callee === node.parent) break;
    node = node.parent;
  }
  return pathOf(node);
}

/** A prop, a state or a local value: what may differ from one drawing to the next. */
function mayChange(variable) {
  const [definition] = variable?.defs ?? [];
  if (!definition || variable.scope.variableScope.type !== 'function') return false;
  const { id, init } = definition.node;
  const hook = init?.callee?.name;
  return !steady.has(hook) && !(hook === 'useState' && id.elements?.[1] === definition.name);
}

/** What the variable was declared as, where that is plain to see. */
function valueOf(variable) {
  const { type, node } = variable.defs[0];
  if (type === 'FunctionName') return node;
  return type === 'Variable' && node.id.type === 'Identifier' ? node.init : null;
}

/**
 * `useRead(read, when)` lists in `when` every input of `read`. The rule for React's own hooks doesn't serve: `when` also
 * holds what `read` doesn't use, such as the changes of a table.
 */
module.exports = {
  meta: {
    type: 'problem',
    messages: {
      noList: 'Write the inputs of useRead as a list in the call, where they can be checked.',
      missing: 'The read uses "{{input}}", but is not repeated when that changes. Add it to the list.',
      madeAnew: 'This is a new value at every drawing, so the read would never end. List what it is made of.',
    },
  },
  create(context) {
    const { sourceCode } = context;
    const variableOf = (identifier) =>
      sourceCode.getScope(identifier).references.find((use) => use.identifier === identifier)?.resolved;

    /** The inputs behind one use of a name. A local function stands for those that it uses. */
    function inputsOfUse({ identifier, resolved }, seen) {
      if (!mayChange(resolved)) return [];
      const value = valueOf(resolved);
      return isFunction(value) ? inputsOfFunction(value, seen) : [pathFrom(identifier)];
    }

    function inputsOfFunction(node, seen = new Set()) {
      if (seen.has(node)) return [];
      seen.add(node);
      return sourceCode.scopeManager
        .acquire(node)
        .through.filter((use) => use.isValueReference && use.identifier.parent.type !== 'TSTypeQuery')
        .flatMap((use) => inputsOfUse(use, seen));
    }

    function isMadeAnew(node) {
      const variable = node.type === 'Identifier' && variableOf(node);
      const value = variable ? mayChange(variable) && valueOf(variable) : node;
      return madeAnew.has(value?.type) || isFunction(value);
    }

    return {
      'CallExpression[callee.name=/^use(File)?Read$/]'({ arguments: [read, when] }) {
        if (!when) return;
        if (when.type !== 'ArrayExpression') return context.report({ node: when, messageId: 'noList' });
        for (const node of when.elements.filter(isMadeAnew)) context.report({ node, messageId: 'madeAnew' });

        const listed = when.elements.map(pathOf).filter(Boolean);
        const inputs = isFunction(read)
          ? inputsOfFunction(read)
          : read.type === 'Identifier'
            ? inputsOfUse({ identifier: read, resolved: variableOf(read) })
            : [];
        const missing = inputs.filter(
          (input) => !listed.some((path) => path.every((name, at) => name === input[at])),
        );
        for (const input of new Set(missing.map((path) => path.join('.')))) {
          context.report({ node: when, messageId: 'missing', data: { input } });
        }
      },
    };
  },
};
