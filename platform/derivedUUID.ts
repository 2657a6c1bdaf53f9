/** Kept, since machines get thousands of parts at a time. */
const words = new Int32Array(80);

const hexOf = (word: number): string => (word >>> 0).toString(16).padStart(8, '0');

/**
 * SHA-1 of a text of single bytes, in hexadecimal digits. The platforms offer it only as a promise, and a transaction
 * can wait for nothing outside it.
 */
export function sha1(text: string): string {
  const byteAt = (at: number) =>
    at < text.length ? text.charCodeAt(at) & 0xff : at === text.length ? 0x80 : 0;
  const blocks = ((text.length + 8) >> 6) + 1;
  let [h0, h1, h2, h3, h4] = [0x67452301, 0xefcdab89 | 0, 0x98badcfe | 0, 0x10325476, 0xc3d2e1f0 | 0];
  for (let block = 0; block < blocks; block += 1) {
    for (let at = 0; at < 16; at += 1) {
      const from = block * 64 + at * 4;
      words[at] =
        (byteAt(from) << 24) | (byteAt(from + 1) << 16) | (byteAt(from + 2) << 8) | byteAt(from + 3);
    }
    if (block === blocks - 1) words[15] = text.length * 8;
    for (let at = 16; at < 80; at += 1) {
      const mixed = words[at - 3]! ^ words[at - 8]! ^ words[at - 14]! ^ words[at - 16]!;
      words[at] = (mixed << 1) | (mixed >>> 31);
    }
    let a = h0;
    let b = h1;
    let c = h2;
    let d = h3;
    let e = h4;
    for (let at = 0; at < 80; at += 1) {
      let round: number;
      if (at < 20) round = ((b & c) | (~b & d)) + 0x5a827999;
      else if (at < 40) round = (b ^ c ^ d) + 0x6ed9eba1;
      else if (at < 60) round = ((b & c) | (b & d) | (c & d)) + 0x8f1bbcdc;
      else round = (b ^ c ^ d) + 0xca62c1d6;
      const next = (((a << 5) | (a >>> 27)) + round + e + words[at]!) | 0;
      e = d;
      d = c;
      c = (b << 30) | (b >>> 2);
      b = a;
      a = next;
    }
    h0 = (h0 + a) | 0;
    h1 = (h1 + b) | 0;
    h2 = (h2 + c) | 0;
    h3 = (h3 + d) | 0;
    h4 = (h4 + e) | 0;
  }
  return hexOf(h0) + hexOf(h1) + hexOf(h2) + hexOf(h3) + hexOf(h4);
}

/** Random, once and for all: the bytes of "5c0e1f9a-7d42-4b6e-9b13-e8264ad0713c". */
const NAMESPACE = '\x5c\x0e\x1f\x9a\x7d\x42\x4b\x6e\x9b\x13\xe8\x26\x4a\xd0\x71\x3c';

/**
 * The name-based GUID (version 5) of a thing that follows from others: whoever makes it from the same ids, spelt in
 * whatever letters, makes the same one.
 */
export function derivedUUID(...sources: readonly string[]): string {
  const hex = sha1(NAMESPACE + sources.join('/').toLowerCase());
  const variant = ((parseInt(hex[16]!, 16) & 0x3) | 0x8).toString(16);
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `5${hex.slice(13, 16)}`,
    variant + hex.slice(17, 20),
    hex.slice(20, 32),
  ].join('-');
}
