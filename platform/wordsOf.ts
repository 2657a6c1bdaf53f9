import { type HTMLNode, inlineTags, readHTML } from './readHTML';

const formatted =
  /<\/?(?:p|div|span|font|br|b|strong|i|em|u|s|a|ul|ol|li|h[1-6]|table|tr|td|blockquote)(?:\s[^<>]*)?\/?>/i;

/** A column may hold formatted text or plain text, in which "<" is just that. */
export const isFormatted = (text: string | null | undefined): text is string => formatted.test(text ?? '');

const wordsIn = (nodes: readonly HTMLNode[]): string =>
  nodes
    .map((node) =>
      typeof node === 'string' ? node : wordsIn(node.children) + (inlineTags.has(node.name) ? '' : ' '),
    )
    .join('');

/** What a text says, for places without room for its formats. Plain text stays as it is. */
export const wordsOf = (text: string): string =>
  isFormatted(text) ? wordsIn(readHTML(text)).replace(/\s+/g, ' ').trim() : text;
