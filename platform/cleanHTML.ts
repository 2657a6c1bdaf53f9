import { getDefaultWhiteList, safeAttrValue } from 'xss';

import { type HTMLNode, readHTML, voidTags } from './readHTML';

/** What an edit on the phone would else take from lists: the number of a step, by which others know it. */
const ownAttributes = new Map([
  ['ol', ['start', 'type']],
  ['li', ['value']],
]);

// Editors keep colours, indents and alignment in styles, whose values are filtered too, or in classes.
const allowed = new Map(
  Object.entries(getDefaultWhiteList()).map(([tag, attributes]) => [
    tag,
    new Set([...(attributes ?? []), 'style', 'class', ...(ownAttributes.get(tag) ?? [])]),
  ]),
);

const escaped = (text: string): string =>
  text
    .replace(/&/g, '&amp;')
    .replace(/</g, '&lt;')
    .replace(/>/g, '&gt;')
    .replace(/\u00a0/g, '&nbsp;');

function written(node: HTMLNode): string {
  if (typeof node === 'string') return escaped(node);
  const { name, attribs } = node;
  const attributes = allowed.get(name);
  const content = node.children.map(written).join('');
  if (!attributes) return content;
  const kept = Object.entries(attribs)
    .filter(([attribute]) => attributes.has(attribute))
    // Its own filter of styles is taken where none is given.
    .map(([attribute, value]) => [
      attribute,
      safeAttrValue(name, attribute, escaped(value), undefined as never),
    ])
    .map(([attribute, value]) => (value ? ` ${attribute}="${value}"` : ` ${attribute}`));
  return `<${name}${kept.join('')}>${voidTags.has(name) ? '' : `${content}</${name}>`}`;
}

/** The formatted text without anything that could run, for a page in which it is edited. */
export const cleanHTML = (html: string): string => readHTML(html).map(written).join('');
