/*
 * Builds the lint rules for the whole repository. The list of levels is turned into import zones,
 * which, together with a few zones written by hand, say which folder may import from which.
 * Selectors for the syntax tree ban patterns that parse and type-check but misbehave on a phone or
 * in a test. The exported list applies all this broadly first, and then loosens or tightens it for
 * certain files.
 */
import importX from 'eslint-plugin-import-x';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';

import phoneViews from './scripts/lint/phoneViews.js';
import readInputs from './scripts/lint/readInputs.js';

import { hermesLint } from './scripts/hermesLint.mjs';

/**
 * Splitting on any run of white space also swallows the line break and its indent. All areas form
 * a single level, so they may import from one another.
 */
const areas = `session home maintenance tasks parts time jobs dispatch lineitems forms scanning create assets
  pmcharts pmsetup inventory certifications hub tools`.split(/\s+/);

/** Lowest first. A level imports from itself and from those above it in this list, never from those below. */
const levels = [
  ['app/constants/formats.ts'],
  ['platform'],
  ['app/strings'],
  ['app/constants'],
  ['app/store'],
  ['KorvaneLib'],
  ['app/kit'],
  ['app/widgets'],
  areas.map((area) => `app/${area}`),
  ['app/shell', 'app/gallery'],
];

/**
 * Each level is paired with every entry of the levels after it, and each pair bars one import
 * direction. For `app/strings`, the third level, the barred folders start with `app/constants` and
 * run to `app/gallery`; the last level gets no zone of its own. `app/constants/formats.ts` is the
 * lowest level yet lies inside a higher one, so it is excepted wherever that folder is barred.
 * Paths in `except` are relative to `from`.
 */
const zones = [
  ...levels.flatMap((level, index) =>
    levels
      .slice(index + 1)
      .flat()
      .map((from) => ({
        target: level.map((target) => `./${target}`),
        from: `./${from}`,
        except: from === 'app/constants' ? ['./formats.ts'] : [],
        message: 'Imports go down only: see the list of levels in eslint.config.mjs.',
      })),
  ),
  {
    target: './app/kit',
    from: ['./KorvaneLib', './app/store'],
    except: ['./bridges', './Database/columns.ts'],
    message: 'The kit knows no table, server or store: what does belongs in app/widgets.',
  },
  {
    target: './KorvaneLib/Database/**/!(*.test).ts',
    from: './KorvaneLib/server',
    message: 'The server stands on the database, not the other way round.',
  },
  {
    target: './{app,KorvaneLib,platform,devserver}/**/!(*.test).{ts,tsx}',
    from: './testing',
    message: 'Only tests use the helpers of tests.',
  },
];

/**
 * Matches braces that stand between tags, not those of an attribute: `<Row open={a && b} />` is no
 * child and may pass a 0 on.
 */
const child = ':matches(JSXElement, JSXFragment) > JSXExpressionContainer';
/**
 * Used three ways in `bareFlag`: with JSX on its right anywhere, directly as a child, and as a
 * branch of a conditional child. With `count` at 0, `{count && <Row />}` gives the 0 itself to be
 * drawn. The test of a conditional is let through, since `{a && b ? <Row /> : null}` never draws
 * its value.
 */
const and = 'LogicalExpression[operator="&&"]';

const bareFlag = {
  selector: [
    `${and}[right.type=/^JSX/]`,
    `${child} > ${and}`,
    `${child} > ConditionalExpression > ${and}:not(.test)`,
  ].join(', '),
  message:
    'Our flags are 0 and 1, and a bare 0 outside a text crashes Android: write `flag ? <View /> : null`.',
};

/**
 * Shared by two bans that name only the property, so they hold for a `fill` on any object.
 */
const typing = 'Take typeInto from e2e/steps/screen.ts: it taps and presses keys, as a person does.';

/**
 * Order counts: where several entries match a file, the last one to set a rule wins, and its
 * options replace the earlier ones instead of joining them. A second `no-restricted-syntax` for
 * some folder would therefore drop all the selectors given here unless it repeats them.
 * `no-require-imports` is off in general and an error again in `app`, outside tests. The entry
 * that holds nothing but `ignores` takes those folders out of linting altogether.
 */
export default tseslint.config(
  { ignores: ['node_modules', 'dist', 'android', '.expo', '.data'] },
  ...tseslint.configs.recommended,
  {
    plugins: {
      'import-x': importX,
      'react-hooks': reactHooks,
      own: { rules: { 'phone-views': phoneViews, 'read-inputs': readInputs } },
    },
    settings: { 'import-x/resolver': { typescript: true, node: true } },
    rules: {
      ...reactHooks.configs.recommended.rules,
      'import-x/no-restricted-paths': ['error', { zones }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      '@typescript-eslint/no-require-imports': 'off',
      '@typescript-eslint/consistent-type-imports': [
        'error',
        { prefer: 'type-imports', disallowTypeAnnotations: false },
      ],
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@react-navigation/native-stack',
              importNames: ['createNativeStackNavigator'],
              message: 'Take createStack: it checks the routes and catches the failures of its screens.',
            },
            {
              name: 'react-native-webview',
              importNames: ['WebView', 'default'],
              allowTypeImports: true,
              message: 'Take LastingWebView: Android may end the process behind a page at any time.',
            },
            {
              name: 'react',
              importNames: ['memo', 'forwardRef'],
              message: 'Take memoRow or memoView: in these, useRead goes on with the first inputs for ever.',
            },
          ],
          patterns: [{ regex: '^\\.\\.(/|$)', message: 'Reach other folders through the alias "@/".' }],
        },
      ],
      'no-restricted-syntax': [
        'error',
        bareFlag,
        {
          selector: 'JSXOpeningElement[name.name="ScrollView"]',
          message:
            'Take ScrollViewBase: on a phone this one swallows the first tap while the keyboard is up.',
        },
        {
          selector:
            'CallExpression[callee.property.name=/click|tap|hover|check|drag/i] > ObjectExpression > [key.name="force"][value.value=true]',
          message: 'A person can press only what nothing else covers.',
        },
        {
          selector:
            `CallExpression:matches([callee.name='inTransaction'], [callee.property.name='inTransaction'])
            > :function:not([params.0.name='tables'])
            MemberExpression:matches([object.name='tables'], [object.property.name='tables'])`.replace(
              /\s+/g,
              ' ',
            ),
          message:
            'Inside a transaction, use the tables that it hands you: a write through the others waits for its end.',
        },
        {
          selector:
            "CallExpression[callee.property.name='toBeNull'][callee.object.arguments.0.callee.property.name=/^query(All)?By/]",
          message:
            'Take .not.toBeOnTheScreen(): this one prints the whole screen at each try, which takes seconds.',
        },
      ],
      'own/read-inputs': 'error',
      'no-console': 'error',
      eqeqeq: ['error', 'always'],
    },
  },
  {
    files: ['scripts/**', 'devserver/**', 'bench/**', 'e2e/**', '*.config.*', 'jest.setup.js', '**/*.test.*'],
    rules: { 'no-console': 'off' },
  },
  {
    files: ['e2e/**', 'bench/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        { property: 'fill', message: typing },
        { property: 'pressSequentially', message: typing },
      ],
    },
  },
  hermesLint,
  // A `require` has no types, and a plain import loads late too. The views are the kit's.
  {
    files: ['app/**'],
    ignores: ['**/*.test.*'],
    rules: { '@typescript-eslint/no-require-imports': 'error', 'own/phone-views': 'error' },
  },
  // Node reads these by itself, and knows no alias.
  { files: ['**/*.{js,mjs}'], rules: { 'no-restricted-imports': 'off' } },
);
