/*
 * Feeds broken, very deep and very long HTML to the reader, and checks the tree, the words taken
 * from it and the cleaned HTML.
 */
import { cleanHTML } from './cleanHTML';
import { type HTMLNode, readHTML } from './readHTML';
import { wordsOf } from './wordsOf';

/**
 * A text counts 0 and an element one more than its children. The leading 0 answers for an empty
 * list, where `Math.max` alone would give -Infinity.
 */
const depthOf = (nodes: readonly HTMLNode[]): number =>
  Math.max(0, ...nodes.map((node) => (typeof node === 'string' ? 0 : 1 + depthOf(node.children))));

test('what is nested deeper than any screen can draw stays as text, and what follows it stands apart', () => {
  // Of the 8000 nested tags the first 50 become elements and 7950 are merely counted by name.
  // Their ends lower those counts first, then close the 50, so the last paragraph lands at the top
  // level again.
  const deep = `${'<div><b>'.repeat(4000)}Close<div>the valve</div>${'</b></div>'.repeat(4000)}<p>Wait</p>`;
  expect(depthOf(readHTML(deep))).toBe(50);
  expect(wordsOf(deep)).toBe('Close the valve Wait');
  expect(readHTML(deep).at(-1)).toMatchObject({ name: 'p', children: ['Wait'] });
});

test.each([
  ['<p>One<p>Two', 'One Two'],
  ['<table><tr><td>a<td>b<tr><td>c</table>d', 'a b c d'],
  ['<b>Bold</i> on</b>, <script>no</script>off<template><p>no</p></template>', 'Bold on, off'],
  ['<p>5 &lt; 6 &amp; 7&nbsp;°C<br/>Öl<!-- no --></p>', '5 < 6 & 7 °C Öl'],
  ['</p><p title="a > b" TITLE=c>Text', 'Text'],
])('%s says "%s"', (html, words) => expect(wordsOf(html)).toBe(words));

// With a reader that looks back from each place, each of these would take minutes.
test.each([
  ['blanks in a tag', (length: number) => `<p a${' '.repeat(length)}b>`],
  ['attributes without a value', (length: number) => `<p ${'a '.repeat(length / 2)}>`],
  ['tags that nobody ends', (length: number) => '<b>'.repeat(length / 3)],
  ['ends of other tags', (length: number) => '<b>'.repeat(length / 6) + '</i>'.repeat(length / 8)],
  ['paragraphs in them', (length: number) => '<b>'.repeat(length / 6) + '<p>'.repeat(length / 6)],
])('a long text of %s is read and cleaned at once', (_, text) => {
  // The word at the end shows that the reader got through all that stands before it.
  const html = `${text(1_000_000)}Text`;
  expect(wordsOf(html)).toBe('Text');
  expect(cleanHTML(html)).toContain('Text');
});
