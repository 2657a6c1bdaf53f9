import { FilterXSS, getDefaultWhiteList } from 'xss';

/** What an edit on the phone would else take from lists: the number of a step, by which others know it. */
const ownAttributes = new Map([
  ['ol', ['start', 'type']],
  ['li', ['value']],
]);

// Editors keep colours, indents and alignment in styles, whose values are filtered too, or in classes.
const allowed = Object.entries(getDefaultWhiteList()).map(([tag, attributes]) => [
  tag,
  [...(attributes ?? []), 'style', 'class', ...(ownAttributes.get(tag) ?? [])],
]);

const filter = new FilterXSS({
  whiteList: Object.fromEntries(allowed),
  stripIgnoreTag: true,
  stripIgnoreTagBody: ['script', 'style'],
});

/** As in "< 6 bar and > 40 °C": browsers show it, and the filter would take all of it for a tag. */
const BARE_BRACKET = /<(?![a-z/!?])/gi;

/** The formatted text without anything that could run. Whatever the server or other people wrote passes here. */
export function cleanHTML(html: string): string {
  return filter.process(html.replace(BARE_BRACKET, '&lt;'));
}
