/** Whatever it is called on, it gives a text. */
const givesText = /^(to(String|Fixed|UpperCase|LowerCase|Locale\w*String)|format|join|trim|replace)$/;

/** What gives text where it stands in JSX, as far as that is plain to see. */
function isText(node, names) {
  switch (node?.type) {
    case 'JSXText':
      return node.value.trim() !== '';
    case 'JSXExpressionContainer':
    case 'ChainExpression':
    case 'TSNonNullExpression':
      return isText(node.expression, names);
    case 'Literal':
      return typeof node.value === 'string' || typeof node.value === 'number';
    case 'TemplateLiteral':
      return true;
    case 'BinaryExpression':
      return node.operator === '+';
    case 'LogicalExpression':
      // All that "&&" lets through of a text is an empty one, which is never drawn.
      return (node.operator !== '&&' && isText(node.left, names)) || isText(node.right, names);
    case 'ConditionalExpression':
      return isText(node.consequent, names) || isText(node.alternate, names);
    case 'Identifier':
      return isText(names.valueOf(node), names);
    case 'CallExpression':
      return node.callee.type === 'Identifier'
        ? names.isTranslator(node.callee)
        : givesText.test(node.callee.property?.name);
    default:
      return false;
  }
}

/** Whether it stands in a `Text`, or in what is made of one: "HelpText", "Animated.Text". */
function isInText(node) {
  let element = node;
  while (element && element.type !== 'JSXElement') element = element.parent;
  const name = element?.openingElement.name;
  return /Text$/.test((name?.property ?? name)?.name);
}

const replaced = new Map([
  ['Modal', 'ModalWindow: this one lies under the bars and the keyboard, and hears no gesture.'],
  ...[
    'Pressable',
    'Button',
    'TouchableOpacity',
    'TouchableHighlight',
    'TouchableNativeFeedback',
    'TouchableWithoutFeedback',
  ].map((name) => [
    name,
    'the Pressable of the kit: this one is too small for a finger, and two taps press it twice.',
  ]),
]);

/** Views that a browser shows as they should be, and a phone doesn't. */
module.exports = {
  meta: {
    type: 'problem',
    messages: {
      bareText: 'Text outside a Text ends the app on a phone.',
      replaced: 'Take {{instead}}',
    },
  },
  create(context) {
    const { sourceCode } = context;

    /** What a constant was declared as. */
    function valueOf(identifier) {
      const use = sourceCode.getScope(identifier).references.find((each) => each.identifier === identifier);
      const { node, parent } = use?.resolved?.defs[0] ?? {};
      return parent?.kind === 'const' && node.id.type === 'Identifier' ? node.init : null;
    }

    const names = {
      valueOf,
      /** `String`, `translator`, or what `textsOf` has given. */
      isTranslator: (identifier) =>
        ['String', 'translator'].includes(identifier.name) || valueOf(identifier)?.callee?.name === 'textsOf',
    };

    return {
      'JSXElement, JSXFragment'(holder) {
        for (const node of isInText(holder) ? [] : holder.children) {
          if (isText(node, names)) context.report({ node, messageId: 'bareText' });
        }
      },
      'ImportDeclaration[source.value="react-native"] > ImportSpecifier[importKind!="type"]'(node) {
        const instead = replaced.get(node.imported.name);
        if (instead) context.report({ node, messageId: 'replaced', data: { instead } });
      },
    };
  },
};
