/*
 * Compares `sha1` with Node's own and checks the form of derived ids.
 */
import { createHash } from 'node:crypto';

import { derivedUUID, sha1 } from './derivedUUID';

test('an id that follows from others is the same on every device', () => {
  // Lengths around the block's edge: 55 bytes still fit one block with their padding, 56 need two.
  for (const length of [0, 3, 55, 56, 64, 119, 120, 200]) {
    const text = Array.from({ length }, (_, at) => String.fromCharCode((at * 37) % 256)).join('');
    expect(sha1(text)).toBe(createHash('sha1').update(text, 'latin1').digest('hex'));
  }
  const id = derivedUUID('part', 'machine');
  expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-5[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  expect(derivedUUID('PART', 'Machine')).toBe(id);
  expect(derivedUUID('machine', 'part')).not.toBe(id);
});
