/*
 * Runs the mention patterns and functions on texts with valid, adjacent and malformed mentions,
 * and checks that a written mention reads back.
 */
import {
  makeMention,
  personOrAssetRegexSplit,
  personOrAssetRegexSplitReplace,
  personOrAssetRegexSplitReplaceGroups,
  readMentions,
  tagValueOf,
} from './mentions';

const asset = 'A [a-1_150][P 101]';
const person = "@[u_1_2630][Zoë O'Neil]";

test('a text is cut at its mentions, which are shown by their names', () => {
  const pieces = `See ${asset}${person} @[u_1][] @x`.split(personOrAssetRegexSplit);
  // The empty piece is the gap between two adjacent mentions. "@[u_1][]" stays plain text because
  // the shown part needs at least one character.
  expect(pieces).toEqual(['See ', asset, '', person, ' @[u_1][] @x']);
  const shown = pieces.map((piece) =>
    piece.replace(personOrAssetRegexSplitReplace, personOrAssetRegexSplitReplaceGroups),
  );
  expect(shown.join('')).toBe("See A P 101Zoë O'Neil @[u_1][] @x");
});

test('mentions are read with their types, whoever typed them', () => {
  const mentions = readMentions(
    `DATA [a-1_150][P] wo [w_2720][12] ${person} ${person} J [j][no type] X [x_1][x]`,
  );
  // "[j]" has no underscore and so no type, and "X " is no known prefix: both are skipped.
  expect(mentions.map((mention) => [mention.entityID, mention.entityTypeID, tagValueOf(mention)])).toEqual([
    ['a-1', 150, 'A P'],
    ['w', 2720, 'wo 12'],
    ['u_1', 2630, "@Zoë O'Neil"],
    ['u_1', 2630, "@Zoë O'Neil"],
  ]);
  expect(readMentions(null)).toEqual([]);
});

test('a mention made of any name can be read again', () => {
  const mention = { prefix: 'A ', entityID: 'a', entityTypeID: 150, displayText: 'P[1]' };
  expect(readMentions(makeMention(mention))).toEqual([{ ...mention, displayText: 'P(1)' }]);
});
