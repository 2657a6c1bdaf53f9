/** What gives text where it stands in JSX, as far as that is plain to see. */
function isText(node, isTranslator) {
  switch (node?.type) {
    case 'JSXText':
      return node.value.trim() !== '';
    case 'JSXExpressionContainer':
      return isText(node.expression, isTranslator);
    case 'Literal':
      return typeof node.value === 'string' || typeof node.value === 'number';
    case 'TemplateLiteral':
      return true;
    case 'BinaryExpression':
      return node.operator === '+';
    case 'LogicalExpression':
      return isText(node.left, isTranslator) || isText(node.right, isTranslator);
    case 'ConditionalExpression':
      return isText(node.consequent, isTranslator) || isText(node.alternate, isTranslator);
    case 'CallExpression':
      return node.callee.type === 'Identifier' && isTranslator(node.callee);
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
  ...['Pressable', 'TouchableOpacity', 'TouchableHighlight', 'TouchableWithoutFeedback'].map((name) => [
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

    /** `translator`, or what `textsOf` has given. */
    function isTranslator(identifier) {
      if (identifier.name === 'translator') return true;
      const use = sourceCode.getScope(identifier).references.find((each) => each.identifier === identifier);
      return use?.resolved?.defs[0]?.node.init?.callee?.name === 'textsOf';
    }

    return {
      'JSXElement, JSXFragment'(holder) {
        for (const node of isInText(holder) ? [] : holder.children) {
          if (isText(node, isTranslator)) context.report({ node, messageId: 'bareText' });
        }
      },
      'ImportDeclaration[source.value="react-native"] > ImportSpecifier[importKind!="type"]'(node) {
        const instead = replaced.get(node.imported.name);
        if (instead) context.report({ node, messageId: 'replaced', data: { instead } });
      },
    };
  },
};
