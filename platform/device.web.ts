import type { DeviceType } from './device';
import { keyValueStore } from './keyValueStore';
import { settings } from './settings';
import { newUUID } from './uuid';

const KEY = 'DEVICE_ID';
/** Where Android, too, begins to call a screen a tablet's. */
const TABLET_WIDTH = 600;

async function loadID(): Promise<string> {
  const stored = await keyValueStore.get(KEY);
  if (stored) return stored;
  const made = newUUID();
  await keyValueStore.set(KEY, made);
  return made;
}

let deviceID: Promise<string> | null = null;

/** A browser has no identifier of its own, so it gets one that stays as long as the app's data. */
export function getDeviceID(): Promise<string> {
  return (deviceID ??= loadID());
}

/** The window's width decides, unless the build says what it wants to be. A turned phone stays one. */
export async function getDeviceType(): Promise<DeviceType> {
  if (settings.DEVICE_TYPE === 'PHONE' || settings.DEVICE_TYPE === 'TABLET') return settings.DEVICE_TYPE;
  return Math.min(window.innerWidth, window.screen.height) >= TABLET_WIDTH ? 'TABLET' : 'PHONE';
}

export async function isEmulator(): Promise<boolean> {
  return false;
}

export async function getTimezoneName(): Promise<string> {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}
