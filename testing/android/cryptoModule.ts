/*
 * Encrypts and decrypts by AES-256-GCM with Node's crypto, in the shape of the phone's native
 * module. A sealed value is one buffer: the nonce, the encrypted bytes, then the seal.
 * `encryptAsync` lays it out so, `combined` and `fromCombined` carry it out and in, and
 * `decryptAsync` cuts it by the same two lengths, so a change of the layout concerns both ends.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';

// Stands in for `AesCryptoModule.kt` of expo-crypto, and takes only what that takes.

const NONCE = 12;
const SEAL = 16;

/**
 * A text is read as base64, not as characters: "AQI=" means the two bytes 1 and 2.
 */
const bytesOrBase64 = (input: Uint8Array | string) =>
  typeof input === 'string' ? Buffer.from(input, 'base64') : input;

class EncryptionKey {
  constructor(readonly content: Buffer) {}

  static generate = async () => new EncryptionKey(randomBytes(32));

  /**
   * The length isn't checked here; a key of other than 32 bytes fails when a cipher is made with
   * it.
   */
  static import = async (text: string, encoding: 'hex' | 'base64') => new EncryptionKey(Buffer.from(text, encoding));

  async encoded(encoding: 'hex' | 'base64'): Promise<string> {
    return this.content.toString(encoding);
  }
}

class SealedData {
  constructor(readonly content: Buffer) {}

  static fromCombined(combined: unknown): SealedData {
    // Base64 text is refused here, although `encryptAsync` takes it.
    if (!ArrayBuffer.isView(combined)) throw new Error('The 1st argument cannot be cast to type ByteArray');
    return new SealedData(Buffer.from(combined as Uint8Array));
  }

  async combined(format?: 'bytes' | 'base64'): Promise<string | Uint8Array> {
    return format === 'base64' ? this.content.toString('base64') : Uint8Array.from(this.content);
  }
}

export default {
  EncryptionKey,
  SealedData,
  async encryptAsync(plain: Uint8Array | string, key: EncryptionKey): Promise<SealedData> {
    const nonce = randomBytes(NONCE);
    const cipher = createCipheriv('aes-256-gcm', key.content, nonce);
    // The seal exists only after `final`, so the order matters. Five plain bytes give 12 + 5 + 16
    // = 33.
    return new SealedData(Buffer.concat([nonce, cipher.update(bytesOrBase64(plain)), cipher.final(), cipher.getAuthTag()]));
  },
  async decryptAsync({ content }: SealedData, key: EncryptionKey): Promise<Uint8Array> {
    const cipher = createDecipheriv('aes-256-gcm', key.content, content.subarray(0, NONCE));
    // Must be set before `final`, which throws if the seal doesn't fit the key and content.
    cipher.setAuthTag(content.subarray(-SEAL));
    const plain = [cipher.update(content.subarray(NONCE, -SEAL)), cipher.final()];
    // `CipherExtensions.kt` gives its whole buffer, in which Android 7 to 9 also leave room for the seal.
    return Uint8Array.from(Buffer.concat([...plain, Buffer.alloc(SEAL)]));
  },
};
