/*
 * Builds `encrypt` and `decrypt` around a function that supplies the key, so that each platform
 * can keep its key in its own way. The nonce travels in front of the cipher text, where `decrypt`
 * finds it again.
 */
import { fromBase64, toBase64 } from '@/platform/base64';

const NONCE_LENGTH = 12;

/** AES over the standard web cryptography, with the same layout as on the phone: nonce, cipher text, seal. */
export function webCipher(appKey: () => Promise<CryptoKey>) {
  return {
    async encrypt(plain: Uint8Array): Promise<string> {
      // Must be new for every text: AES-GCM loses its protection when a nonce repeats under one
      // key.
      const nonce = crypto.getRandomValues(new Uint8Array(NONCE_LENGTH));
      const algorithm = { name: 'AES-GCM', iv: nonce };
      const cipherText = await crypto.subtle.encrypt(algorithm, await appKey(), plain as BufferSource);
      // `cipherText` already ends with the seal of 16 bytes.
      const sealed = new Uint8Array(NONCE_LENGTH + cipherText.byteLength);
      sealed.set(nonce);
      sealed.set(new Uint8Array(cipherText), NONCE_LENGTH);
      return toBase64(sealed);
    },
    async decrypt(sealed: string): Promise<Uint8Array> {
      const bytes = fromBase64(sealed);
      const algorithm = { name: 'AES-GCM', iv: bytes.slice(0, NONCE_LENGTH) };
      // Rejects when the key is another one or a byte was changed.
      const plain = await crypto.subtle.decrypt(algorithm, await appKey(), bytes.slice(NONCE_LENGTH));
      return new Uint8Array(plain);
    },
  };
}

/**
 * The `false` forbids exporting the key's bytes.
 */
export const newKey = (): Promise<CryptoKey> =>
  crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
