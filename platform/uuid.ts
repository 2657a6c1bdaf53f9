import { getRandomValues } from 'expo-crypto';

const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));

/** Asking the system costs more than all the rest, so it is asked for many ids at once. */
const pool = new Uint8Array(16 * 64);
let used = pool.length;

/** A random GUID in lower case. Works on insecure origins too, where the browser offers no `randomUUID`. */
export function newUUID(): string {
  if (used === pool.length) {
    getRandomValues(pool);
    used = 0;
  }
  const bytes = pool.subarray(used, (used += 16));
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const hex = bytes.reduce((text, byte) => text + HEX[byte], '');
  return [hex.slice(0, 8), hex.slice(8, 12), hex.slice(12, 16), hex.slice(16, 20), hex.slice(20)].join('-');
}
