import { AESEncryptionKey, AESSealedData, aesDecryptAsync, aesEncryptAsync } from 'expo-crypto';
import * as SecureStore from 'expo-secure-store';

import { fromBase64 } from '@/platform/base64';

const KEY_NAME = 'korvane.key';

/** In bytes: what stands before and behind the cipher text, which is as long as the plain one. */
const NONCE_AND_SEAL = 12 + 16;

async function loadKey(): Promise<AESEncryptionKey> {
  const stored = await SecureStore.getItemAsync(KEY_NAME);
  if (stored) return AESEncryptionKey.import(stored, 'base64');
  const made = await AESEncryptionKey.generate();
  await SecureStore.setItemAsync(KEY_NAME, await made.encoded('base64'));
  return made;
}

let loading: Promise<AESEncryptionKey> | null = null;

/** One key for all callers, also for those that ask while it is being made. */
function appKey(): Promise<AESEncryptionKey> {
  loading ??= loadKey().catch((error: unknown) => {
    loading = null;
    throw error;
  });
  return loading;
}

/** Answers the nonce, the cipher text and its seal as Base64. */
export async function encrypt(plain: Uint8Array): Promise<string> {
  const sealed = await aesEncryptAsync(plain, await appKey());
  return sealed.combined('base64');
}

export async function decrypt(sealed: string): Promise<Uint8Array> {
  // Its types allow a text, but the phone takes bytes only.
  const content = fromBase64(sealed);
  const plain = await aesDecryptAsync(AESSealedData.fromCombined(content), await appKey());
  // Up to Android 9 there are zeros behind it.
  return plain.slice(0, content.length - NONCE_AND_SEAL);
}
