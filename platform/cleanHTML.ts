import { FilterXSS, getDefaultWhiteList } from 'xss';

// The editor keeps colours and alignment in styles; their values are filtered too.
const allowed = Object.entries(getDefaultWhiteList()).map(([tag, attributes]) => [
  tag,
  [...(attributes ?? []), 'style'],
]);

const filter = new FilterXSS({
  whiteList: Object.fromEntries(allowed),
  stripIgnoreTag: true,
  stripIgnoreTagBody: ['script', 'style'],
});

/** The formatted text without anything that could run. Whatever the server or other people wrote passes here. */
export function cleanHTML(html: string): string {
  return filter.process(html);
}
