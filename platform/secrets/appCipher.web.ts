import { newKey, webCipher } from './webCipher';

const STORE = 'keys';
const KEY_NAME = 'app';

const settled = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** The key lives in the browser's database as an object that can be used and not be read. */
async function loadKey(): Promise<CryptoKey> {
  // Made first: a transaction ends while it waits for anything but the database.
  const made = await newKey();
  const opening = indexedDB.open('korvane.secrets', 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(STORE);
  const database = await settled(opening);
  try {
    const store = database.transaction(STORE, 'readwrite').objectStore(STORE);
    const stored = (await settled(store.get(KEY_NAME))) as CryptoKey | undefined;
    if (stored) return stored;
    await settled(store.add(made, KEY_NAME));
    return made;
  } finally {
    database.close();
  }
}

let loading: Promise<CryptoKey> | null = null;

function appKey(): Promise<CryptoKey> {
  loading ??= loadKey().catch((error: unknown) => {
    loading = null;
    throw error;
  });
  return loading;
}

export const { encrypt, decrypt } = webCipher(appKey);
