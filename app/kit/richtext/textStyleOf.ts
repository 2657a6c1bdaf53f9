/*
 * Turns one HTML element into a React Native text style. Three sources are laid over each other:
 * the style of its tag, the colour of an old font tag, and the inline declarations that `readers`
 * knows. Other declarations are dropped. It looks at a single element only, so nesting is up to
 * the caller.
 */
import type { TextStyle } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { lookUp } from '@/platform/lookUp';
import type { HTMLTag } from '@/platform/readHTML';

/**
 * These four are shared by the tags and the inline declarations, so both ways of writing a format
 * look the same.
 */
const underline: TextStyle = { textDecorationLine: 'underline' };
const struck: TextStyle = { textDecorationLine: 'line-through' };
const bold: TextStyle = { fontWeight: 'bold' };
const italic: TextStyle = { fontStyle: 'italic' };
const heading = (fontSize: number): TextStyle => ({
  fontSize,
  lineHeight: fontSize * 1.3,
  fontWeight: '600',
  marginVertical: 4,
});

const tagStyles: Readonly<Record<string, TextStyle | undefined>> = {
  a: { color: globalStyles.colorAction, textDecorationLine: 'underline' },
  b: bold,
  strong: bold,
  th: bold,
  i: italic,
  em: italic,
  u: underline,
  s: struck,
  del: struck,
  strike: struck,
  small: { fontSize: 12 },
  mark: { backgroundColor: globalStyles.colorFormQuestionLinkResult },
  code: { fontFamily: 'monospace' },
  pre: { fontFamily: 'monospace' },
  h1: heading(24),
  h2: heading(20),
  h3: heading(18),
  h4: heading(16),
  h5: heading(16),
  h6: heading(14),
};

/**
 * The whole value must match: a hash with 3 to 8 hex digits, an rgb or hsl call, or a single word.
 * Anything else, such as a var() call, yields no style and leaves the colour as it was.
 */
const isColor = (value: string) => /^(#[\da-f]{3,8}|(rgb|hsl)a?\([\d\s.,%/]+\)|[a-z]+)$/i.test(value);

/** The declarations that matter for reading; sizes and fonts stay those of the app. */
const readers: Readonly<Record<string, (value: string) => TextStyle | undefined>> = {
  color: (value) => (isColor(value) ? { color: value } : undefined),
  'background-color': (value) => (isColor(value) ? { backgroundColor: value } : undefined),
  'text-align': (value) =>
    value === 'center' || value === 'right' || value === 'justify' ? { textAlign: value } : undefined,
  'font-weight': (value) => (value === 'bold' || Number(value) >= 600 ? bold : undefined),
  'font-style': (value) => (value === 'italic' ? italic : undefined),
  'text-decoration': (value) =>
    value.includes('underline') ? underline : value.includes('line-through') ? struck : undefined,
};

/** How an element changes the text inside it. */
export function textStyleOf({ name, attribs }: HTMLTag): TextStyle {
  // "color: RED; font-weight: 700" becomes a red colour and bold, since names and values are
  // trimmed and lowered first.
  const declarations = (attribs.style ?? '').split(';').map((declaration) => {
    const [property = '', value = ''] = declaration.split(':');
    return lookUp(readers, property.trim().toLowerCase())?.(value.trim().toLowerCase());
  });
  // Old texts carry their colours in tags.
  const color = name === 'font' ? readers.color!(attribs.color ?? '') : undefined;
  // Later sources win and undefined ones are skipped. An h1 with font-weight 700 keeps size 24 and
  // line height 31.2, but its weight changes from 600 to bold. The fresh object keeps the shared
  // styles unaltered.
  return Object.assign({}, lookUp(tagStyles, name), color, ...declarations);
}
