import importX from 'eslint-plugin-import-x';
import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';

/** Lowest first. A level imports from itself and from those above it in this list, never from those below. */
const levels = [
  ['app/constants/formats.ts'],
  ['platform'],
  ['app/strings'],
  ['app/constants'],
  ['app/store'],
  ['KorvaneLib'],
  ['app/kit'],
  [
    ...[
      'session',
      'home',
      'maintenance',
      'tasks',
      'parts',
      'time',
      'jobs',
      'dispatch',
      'lineitems',
      'forms',
      'scanning',
    ],
    ...[
      'attachments',
      'create',
      'assets',
      'pmcharts',
      'pmsetup',
      'inventory',
      'certifications',
      'hub',
      'tools',
    ],
  ].map((area) => `app/${area}`),
  ['app/shell'],
];

const zones = levels.flatMap((level, index) => {
  const above = levels.slice(index + 1).flat();
  return level.flatMap((target) =>
    above.map((from) => ({
      target: `./${target}`,
      from: `./${from}`,
      except: from === 'app/constants' ? ['./formats.ts'] : [],
      message: 'Imports go down only: see the list of levels in eslint.config.mjs.',
    })),
  );
});

export default tseslint.config(
  { ignores: ['node_modules', 'dist', 'android', '.expo', '.data'] },
  ...tseslint.configs.recommended,
  {
    plugins: { 'import-x': importX, 'react-hooks': reactHooks },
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
      'no-console': 'error',
      eqeqeq: ['error', 'always'],
    },
  },
  {
    files: ['scripts/**', 'devserver/**', 'bench/**', 'e2e/**', '*.config.*', '**/*.test.*'],
    rules: { 'no-console': 'off' },
  },
);
