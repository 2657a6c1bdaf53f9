/*
 * Sends texts through encryption and back, and checks that altered ones are refused.
 */
import { decryptText, encryptText, isEncrypted } from '.';

test('a token comes back unchanged, is unreadable in between, and never looks the same twice', async () => {
  const token = 'eyJhbGciOi.Grüße 🔧';
  const stored = await encryptText(token);
  expect(isEncrypted(stored)).toBe(true);
  expect(stored).not.toContain('eyJ');
  // Each call draws a new nonce, so equal texts differ once encrypted.
  expect(await encryptText(token)).not.toBe(stored);
  expect(await decryptText(stored)).toBe(token);
});

test('plain text from before is read as it is; a changed cipher text fails', async () => {
  expect(isEncrypted('eyJhbGciOi')).toBe(false);
  expect(await decryptText('eyJhbGciOi')).toBe('eyJhbGciOi');
  const stored = await encryptText('token');
  // The five bytes of `token` become 33 with nonce and seal, so 44 Base64 characters without
  // padding. The sixth from the end belongs to the seal.
  const changed = stored.slice(0, -6) + (stored.at(-6) === 'A' ? 'B' : 'A') + stored.slice(-5);
  await expect(decryptText(changed)).rejects.toBeTruthy();
});
