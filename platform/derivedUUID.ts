const START = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0];
const words = new Int32Array(80);

/**
 * SHA-1 of a text of single bytes, in hexadecimal digits. The platforms offer it only as a promise, and a transaction
 * can wait for nothing outside it.
 */
export function sha1(text: string): string {
  const blocks = new Int32Array(((text.length + 8) >> 6) * 16 + 16);
  const add = (byte: number, at: number) => (blocks[at >> 2]! |= byte << (24 - (at & 3) * 8));
  for (let at = 0; at < text.length; at += 1) add(text.charCodeAt(at) & 0xff, at);
  add(0x80, text.length);
  blocks[blocks.length - 1] = text.length * 8;

  const hash = Int32Array.from(START);
  for (let block = 0; block < blocks.length; block += 16) {
    let a = hash[0]!;
    let b = hash[1]!;
    let c = hash[2]!;
    let d = hash[3]!;
    let e = hash[4]!;
    for (let at = 0; at < 80; at += 1) {
      let word: number;
      if (at < 16) word = blocks[block + at]!;
      else {
        const mixed = words[at - 3]! ^ words[at - 8]! ^ words[at - 14]! ^ words[at - 16]!;
        word = (mixed << 1) | (mixed >>> 31);
      }
      words[at] = word;
      let round: number;
      if (at < 20) round = ((b & c) | (~b & d)) + 0x5a827999;
      else if (at < 40) round = (b ^ c ^ d) + 0x6ed9eba1;
      else if (at < 60) round = ((b & c) | (b & d) | (c & d)) + 0x8f1bbcdc;
      else round = (b ^ c ^ d) + 0xca62c1d6;
      const next = (((a << 5) | (a >>> 27)) + round + e + word) | 0;
      e = d;
      d = c;
      c = (b << 30) | (b >>> 2);
      b = a;
      a = next;
    }
    hash[0]! += a;
    hash[1]! += b;
    hash[2]! += c;
    hash[3]! += d;
    hash[4]! += e;
  }
  return Array.from(hash, (word) => (word >>> 0).toString(16).padStart(8, '0')).join('');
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
