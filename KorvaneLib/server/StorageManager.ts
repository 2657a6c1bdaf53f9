import {
  currentSession,
  currentSessionSubject,
  type SessionValue,
} from '@/KorvaneLib/Database/currentSession';
import { keyValueStore } from '@/platform/keyValueStore';

/** Short texts of the device, or of one user in one tenant. Without a session the latter are none and stay unwritten. */
export class StorageManager {
  static getSession(): SessionValue {
    return currentSessionSubject.value;
  }

  static getSessionKey(key: string): string | null {
    const session = currentSession();
    return session && `${key}_${session.shardID}-${session.userID}`;
  }

  static async getUserItem(key: string): Promise<string | null> {
    const sessionKey = this.getSessionKey(key);
    return sessionKey === null ? null : keyValueStore.get(sessionKey);
  }

  static async setUserItem(key: string, text: string): Promise<void> {
    const sessionKey = this.getSessionKey(key);
    if (sessionKey !== null) await keyValueStore.set(sessionKey, text);
  }

  static getGlobalItem(key: string): Promise<string | null> {
    return keyValueStore.get(key);
  }

  static setGlobalItem(key: string, text: string): Promise<void> {
    return keyValueStore.set(key, text);
  }
}
