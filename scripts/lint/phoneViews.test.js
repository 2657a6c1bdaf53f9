/** @jest-environment node */
const { RuleTester } = require('eslint');
/**
 * The samples contain `count!` and `import { type Modal }`, which ESLint's own parser can't read.
 */
const parser = require('typescript-eslint').parser;

const rule = require('./phoneViews');

/**
 * The samples are bare strings without a .tsx file name, so JSX has to be switched on here.
 */
const parserOptions = { ecmaFeatures: { jsx: true } };
/**
 * Expects exactly `count` reports with the same message; one more or one fewer fails the case.
 */
const refused = (code, messageId, count = 1) => ({ code, errors: Array(count).fill({ messageId }) });

// `due` is refused by way of its declaration: the name leads to `date?.format(day)`, and a call of
// `format` gives text. `title && <Title />` passes, because of "&&" only the right side counts.
new RuleTester({ languageOptions: { parser, parserOptions } }).run('what a phone would not show', rule, {
  valid: [
    '<View>{rows.length > 0 ? <Text>{`${rows.length} rows`}</Text> : null}{children}</View>',
    '<Animated.Text>{isOpen && "Open"} now</Animated.Text>',
    '<HelpText><>Read on</></HelpText>',
    'const title = name.trim(); const head = title ? <Title text={title} /> : null; <View>{head}{title && <Title text={title} />}</View>',
    "import { type Modal, View } from 'react-native'; import { Pressable } from '@/app/kit/controls/Pressable';",
  ],
  invalid: [
    refused('<View>Open</View>', 'bareText'),
    refused("<Pressable><Icon />{' '}</Pressable>", 'bareText'),
    refused("<>{isOpen && 'Open'}{count ? `${count}` : null}</>", 'bareText', 2),
    refused(
      "const text = textsOf('a'); const view = <Row>{text('b')}{translator('c')}</Row>;",
      'bareText',
      2,
    ),
    refused(
      'const due = date?.format(day); const hours = `${count} h`; <View>{due}{isOver ? hours : count!.toFixed(1)}</View>',
      'bareText',
      2,
    ),
    refused("import { Modal, Pressable as Press, View } from 'react-native';", 'replaced', 2),
  ],
});
