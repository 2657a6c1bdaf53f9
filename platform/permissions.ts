import { PermissionsAndroid } from 'react-native';

import { inQueue } from './serialQueue';

export type Permission = 'ACCESS_FINE_LOCATION' | 'ACCESS_COARSE_LOCATION' | 'BLUETOOTH_SCAN';

export const PermissionErrorResults = { DENIED: 'denied', UNAVAILABLE: 'unavailable' } as const;

/**
 * Every question to the person goes through here. The phone has room for one listener: of two questions at a time, one
 * would never be answered, and the camera or the position, whichever lost, would wait until the next start.
 */
export const askAlone = <Answer>(ask: () => Promise<Answer>): Promise<Answer> => inQueue('permissions', ask);

/** Asks for those that aren't given yet. Fails with `DENIED` as its message unless all of them are given then. A browser has none to ask for. */
export async function requestPermissions(permissions: readonly Permission[]): Promise<void> {
  const names = permissions.map((permission) => PermissionsAndroid.PERMISSIONS[permission]);
  const given = await Promise.all(names.map((name) => PermissionsAndroid.check(name)));
  if (given.every(Boolean)) return;
  const answers = await askAlone(() => PermissionsAndroid.requestMultiple(names));
  if (names.some((name) => answers[name] !== 'granted')) throw new Error(PermissionErrorResults.DENIED);
}
