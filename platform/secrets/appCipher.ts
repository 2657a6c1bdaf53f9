import { newKey, webCipher } from './webCipher';

// Under Node, for unit tests: a key for as long as the process lives.
let key: Promise<CryptoKey> | null = null;

export const { encrypt, decrypt } = webCipher(() => (key ??= newKey()));
