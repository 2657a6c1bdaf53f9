/**
 * Stands in for the phone's secure store. It lies outside the modules that `coldStart` resets, so
 * a key outlives a restart as it would on a phone.
 */
const mockSecureStore = new Map<string, string>();
jest.mock('expo-crypto/build/aes/ExpoCryptoAES', () => require('@/testing/android/cryptoModule'));
jest.mock('expo-secure-store/build/ExpoSecureStore', () => ({
  getValueWithKeyAsync: async (key: string) => mockSecureStore.get(key) ?? null,
  setValueWithKeyAsync: async (value: string, key: string) => void mockSecureStore.set(key, value),
}));

/**
 * A fresh module has forgotten its loaded key and must take it from the store.
 */
function coldStart(): typeof import('./appCipher.android') {
  jest.resetModules();
  return require('./appCipher.android');
}

test('what the phone has encrypted it reads again after a cold start, and no other phone does', async () => {
  const token = Uint8Array.from([0, 1, 128, 255]);
  const { encrypt } = coldStart();
  // Both ask while the key is being made.
  const stored = await Promise.all([encrypt(token), encrypt(token)]);
  expect(await Promise.all(stored.map(coldStart().decrypt))).toEqual([token, token]);
  // With the store empty, the next start makes a new key, which doesn't fit the old text.
  mockSecureStore.clear();
  await expect(coldStart().decrypt(stored[0])).rejects.toBeTruthy();
});
