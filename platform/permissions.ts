import { PermissionsAndroid } from 'react-native';

export type Permission = 'ACCESS_FINE_LOCATION' | 'ACCESS_COARSE_LOCATION' | 'BLUETOOTH_SCAN';

export const PermissionErrorResults = { DENIED: 'denied', UNAVAILABLE: 'unavailable' } as const;

/** Asks for those that aren't given yet. Fails with `DENIED` as its message unless all of them are given then. A browser has none to ask for. */
export async function requestPermissions(permissions: readonly Permission[]): Promise<void> {
  const names = permissions.map((permission) => PermissionsAndroid.PERMISSIONS[permission]);
  const given = await Promise.all(names.map((name) => PermissionsAndroid.check(name)));
  if (given.every(Boolean)) return;
  const answers = await PermissionsAndroid.requestMultiple(names);
  if (names.some((name) => answers[name] !== 'granted')) throw new Error(PermissionErrorResults.DENIED);
}
