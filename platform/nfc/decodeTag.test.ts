/*
 * Feeds hand-built records to `decodeTag` and compares the joined string.
 */
import { decodeTag, type TagRecord } from './decodeTag';

const bytes = (text: string) => [...Buffer.from(text)];
/**
 * Status byte 2: the language `en` takes two bytes, and the clear high bit means UTF-8.
 */
const text = (content: string): TagRecord => ({
  tnf: 1,
  type: [0x54],
  payload: [2, ...bytes(`en${content}`)],
});

// 0x82 is 2 with the high bit set: `en` is skipped, then UTF-16 is read, where 0xfe 0xff is a mark
// and 0, 0x41 is A.
test.each<[string, TagRecord[] | null, string]>([
  ['texts without their languages', [text('AB'), text('Ñ€')], 'ABÑ€'],
  [
    'an address with its beginning',
    [{ tnf: 1, type: 'U', payload: [4, ...bytes('a.test/r2/7')] }],
    'https://a.test/r2/7',
  ],
  [
    'a text of two bytes a letter',
    [{ tnf: 1, type: 'T', payload: [0x82, ...bytes('en'), 0xfe, 0xff, 0, 0x41] }],
    'A',
  ],
  ['nothing of other records', [text('A'), { tnf: 2, type: bytes('text/plain'), payload: bytes('x') }], 'A'],
  ['nothing of an empty tag', null, ''],
])('a tag gives %s', (_, records, expected) => {
  expect(decodeTag(records)).toBe(expected);
});
