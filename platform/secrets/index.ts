import { decrypt, encrypt } from './appCipher';

/** Stands before everything that was encrypted here. No token begins like it. */
const MARK = 'aes:';

export const isEncrypted = (text: string): boolean => text.startsWith(MARK);

/** The text as it may be stored: readable only with the app's key, which never leaves this device. */
export async function encryptText(text: string): Promise<string> {
  return MARK + (await encrypt(new TextEncoder().encode(text)));
}

/**
 * What `encryptText` was given. A text that was never encrypted comes back as it is. Fails when the key is another
 * one, as after the app's data were moved to a new device.
 */
export async function decryptText(stored: string): Promise<string> {
  if (!isEncrypted(stored)) return stored;
  return new TextDecoder().decode(await decrypt(stored.slice(MARK.length)));
}
