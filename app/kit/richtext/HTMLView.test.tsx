/*
 * Draws HTML through the real reader and compares the texts that come out, line by line, with what
 * a person should see. The cases cover blanks and breaks, the numbering of lists, very deep
 * nesting and the links that may be opened.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { currentAlert } from '@/platform/alerts';
import { HTMLSummary } from './HTMLSummary';
import { HTMLView } from './HTMLView';

type Drawn = ReturnType<typeof screen.toJSON> | string;

/** The texts as they stand below each other. */
function linesOf(drawn: Drawn | Drawn[]): string[] {
  if (!drawn || typeof drawn === 'string') return drawn ? [drawn] : [];
  if (Array.isArray(drawn)) return drawn.flatMap(linesOf);
  // The pieces of a `Text` run on in one line, while the children of other elements keep lines of
  // their own.
  const lines = linesOf((drawn.children ?? []) as Drawn[]);
  return drawn.type === 'Text' ? [lines.join('')] : lines;
}

test('shows text, lists, entities and empty lines, and nothing of scripts', () => {
  // The break at the end of the first paragraph adds no line, the empty paragraph gives the line
  // with one blank, and the entries count from 3 although their tags are not closed.
  const html =
    '<p style="__proto__:x">Close the <b>valve</b> &amp;\n wait<br></p><p></p><script>run()</script> <ol start="3"><li>Gloves<li>Goggles</ol>';
  render(<HTMLView html={html} width={300} />);
  expect(linesOf(screen.toJSON())).toEqual(['Close the valve & wait', ' ', '3.', 'Gloves', '4.', 'Goggles']);
});

test('a list inside a list is shown, also where it stands between the entries', () => {
  const html =
    '<ol><li>Lock out</li><ul><li>Pull the fuse</li></ul><li value="5">Open<ul><li>Slowly</li></ul></li><li>Look</li></ol>';
  render(<HTMLView html={html} width={300} />);
  // The inner list leaves the count at 1, `value` sets it to 5, and the last entry goes on with 6.
  const lines = ['1.', 'Lock out', '•', 'Pull the fuse', '5.', 'Open', '•', 'Slowly', '6.', 'Look'];
  expect(linesOf(screen.toJSON())).toEqual(lines);
});

test('text in thousands of tags is drawn, in a view and in a row of a list', () => {
  const html = `${'<div><b>'.repeat(4000)}Close${'</b></div>'.repeat(4000)}<p>Wait</p>`;
  render(<HTMLView html={html} width={300} />);
  expect(linesOf(screen.toJSON()).map((line) => line.trim())).toEqual(['Close', 'Wait']);
  render(<HTMLSummary html={html} numberOfLines={2} />);
  // A summary puts a blank after every block, so thousands of them are drawn together before they
  // are reduced here.
  expect(linesOf(screen.toJSON()).join('').replace(/\s+/g, ' ').trim()).toBe('Close Wait');
});

test('a link opens pages and calls, not other apps', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  render(<HTMLView html='<a href="tel:5550100">Call</a> <a href="intent://x">Win</a>' width={300} />);
  fireEvent.press(screen.getByText('Call'));
  fireEvent.press(screen.getByText('Win'));
  await Promise.resolve();
  // The refused link must show up only as an alert.
  expect(openURL.mock.calls).toEqual([['tel:5550100']]);
  expect(currentAlert()?.title).toBe('Invalid Link');
});
