import { formerlyOfDevice } from '@/app/constants/storageKeys';
import { currentSession, currentSessionSubject, type Session, type SessionValue } from './currentSession';
import { keyValueStore } from '@/platform/keyValueStore';

type Owner = Pick<Session, 'shardID' | 'userID'>;

/**
 * Short texts of the device, or of one user in one tenant: whatever somebody chose, viewed or still has to download.
 * Without a session the latter are none and stay unwritten.
 */
export class StorageManager {
  static getSession(): SessionValue {
    return currentSessionSubject.value;
  }

  static getSessionKey(key: string): string | null;
  static getSessionKey(key: string, owner: Owner): string;
  static getSessionKey(key: string, owner: Owner | null = currentSession()): string | null {
    return owner && `${key}_${owner.shardID}-${owner.userID}`;
  }

  /** `owner` is who is signed in, unless somebody else is named. */
  static async getUserItem(key: string, owner: Owner | null = currentSession()): Promise<string | null> {
    if (!owner) return null;
    const own = await keyValueStore.get(this.getSessionKey(key, owner));
    return own === null && formerlyOfDevice.has(key) ? keyValueStore.get(key) : own;
  }

  static async setUserItem(key: string, text: string, owner: Owner | null = currentSession()): Promise<void> {
    if (owner) await keyValueStore.set(this.getSessionKey(key, owner), text);
  }

  static async removeUserItem(key: string, owner: Owner | null = currentSession()): Promise<void> {
    // Or the device's would count again.
    if (formerlyOfDevice.has(key)) await this.setUserItem(key, '', owner);
    else if (owner) await keyValueStore.remove(this.getSessionKey(key, owner));
  }

  static getGlobalItem(key: string): Promise<string | null> {
    return keyValueStore.get(key);
  }

  static setGlobalItem(key: string, text: string): Promise<void> {
    return keyValueStore.set(key, text);
  }
}
