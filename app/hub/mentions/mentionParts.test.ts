/*
 * Checks the way from a stored text through its parts to an edit or a pick, and back to a stored
 * text with a cursor. Cursors count letters of the shown text, where a mention is as long as its
 * name and not as its token.
 */
import { applyEdit, applySuggestion, getSuggestionMatch, readParts, shownText } from './mentionParts';

/**
 * Shown as "Ann Lee", 7 letters.
 */
const ann = '@[u1_2630][Ann Lee]';
/**
 * Shown as "A #A7", 5 letters with its prefix.
 */
const pump = 'A [a1_150][#A7]';

// In the backspace row the name spans 3 to 10. Losing its last letter takes the whole stretch, so
// the cursor ends at 3.
test.each([
  ['typing behind it', `${ann}`, 'Ann Leee', `${ann}e`, 8],
  ['typing its first letter before it', `${ann} go`, 'AAnn Lee go', `A${ann} go`, 1],
  ['deleting that letter again', `A${ann} go`, 'Ann Lee go', `${ann} go`, 0],
  ['typing between two', `${ann}${pump}`, 'Ann Lee, A #A7', `${ann}, ${pump}`, 9],
  ['a backspace at its end', `hi ${ann} go`, 'hi Ann Le go', 'hi  go', 3],
  ['deleting from within it into the text', `${ann} please check`, 'Ann ase check', 'ase check', 0],
  ['deleting from the text into it', `ask ${ann} now`, 'a Lee now', 'a Lee now', 1],
  ['deleting from one into another', `${ann} and ${pump}!`, 'Ann L7!', '!', 0],
  ['typing within it', `${ann} ${pump}`, 'Anna Lee A #A7', `Anna Lee ${pump}`, 4],
  ['finishing a token by hand', 'to @[u1_2630][Ann Lee', `to ${ann}`, `to ${ann}`, 10],
])('a mention and %s', (_, stored, shown, text, cursor) => {
  expect(applyEdit(readParts(stored), shown)).toEqual({ text, cursor });
});

test.each([
  ['@', '@'],
  ['see @Ann L', '@Ann L'],
  ['see @Ann Lee ', null],
  ['no#1 mail@home', null],
  ['(#', '#'],
  ['#x', null],
  ['#wo 12 main line', '#wo 12 main line'],
  [`${pump} is`, null],
  [`${pump} for @A`, '@A'],
])('at the end of "%s" the mention that is typed is %j', (stored, typed) => {
  const parts = readParts(stored);
  expect(getSuggestionMatch(parts, shownText(parts).length)).toBe(typed);
});

test('a pick replaces only what is typed at the cursor, which then stands behind it', () => {
  const parts = readParts(`${pump} @An, @An!`);
  expect(applySuggestion(parts, 14, ann)).toEqual({ text: `${pump} @An, ${ann}!`, cursor: 18 });
  expect(applySuggestion(parts, 15, ann)).toBeNull();
});
