import { parseDocument } from 'htmlparser2';

type Nodes = ReturnType<typeof parseDocument>['children'];

/** Their content is no text. */
export const silentTags = new Set('script style head title template noscript iframe object'.split(' '));
/** All others stand apart from what comes after them. */
export const inlineTags = new Set(
  'a abbr b big br code del em font i ins kbd mark s small span strike strong sub sup u'.split(' '),
);

const formatted =
  /<\/?(?:p|div|span|font|br|b|strong|i|em|u|s|a|ul|ol|li|h[1-6]|table|tr|td|blockquote)(?:\s[^<>]*)?\/?>/i;

/** A column may hold formatted text or plain text, in which "<" is just that. */
export const isFormatted = (text: string | null | undefined): text is string => formatted.test(text ?? '');

const wordsIn = (nodes: Nodes): string =>
  nodes
    .map((node) => {
      if (node.type === 'text') return node.data;
      if (!('attribs' in node) || silentTags.has(node.name)) return '';
      return `${wordsIn(node.children)}${node.name === 'br' || !inlineTags.has(node.name) ? ' ' : ''}`;
    })
    .join('');

/** What a text says, for places without room for its formats. Plain text stays as it is. */
export const wordsOf = (text: string): string =>
  isFormatted(text) ? wordsIn(parseDocument(text).children).replace(/\s+/g, ' ').trim() : text;
