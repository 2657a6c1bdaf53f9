/*
 * Checks that `getCurrentPosition` ends with the right code although the location module never
 * answers: 1 for a refusal, 3 when time runs out or the phone is locked.
 */
import { PermissionsAndroid } from 'react-native';

import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { getCurrentPosition } from './position';

// Busy with other work: none of its functions answers.
jest.mock('expo-location', () => {
  const busy = () => new Promise(() => undefined);
  return {
    Accuracy: {},
    getLastKnownPositionAsync: busy,
    getCurrentPositionAsync: busy,
    requestForegroundPermissionsAsync: busy,
  };
});

const { ACCESS_FINE_LOCATION: exact, ACCESS_COARSE_LOCATION: rough } = PermissionsAndroid.PERMISSIONS;

test.each([
  ['a refusal', 'denied', 1],
  ['the rough position alone', 'granted', 3],
] as const)('after %s, the wait for a position ends', async (_title, answer, code) => {
  // Only the rough answer counts. Denied, it gives code 1 before the location module is used;
  // granted, the busy module uses up the 10 milliseconds and the result is code 3.
  const answers = { [exact]: 'denied', [rough]: answer };
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  jest.spyOn(PermissionsAndroid, 'requestMultiple').mockResolvedValue(answers as never);
  const asked = getCurrentPosition({ enableHighAccuracy: true, timeout: 10, maximumAge: 0 });
  await expect(asked).rejects.toMatchObject({ code });
});

test('whoever locks the phone meanwhile has no position, and what waits for it goes on at once', async () => {
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
  // With 60 seconds to go, the lock rather than the timer brings code 3.
  const asked = getCurrentPosition({ enableHighAccuracy: true, timeout: 60_000, maximumAge: 0 });
  await Promise.resolve();
  lockPhone();
  await expect(asked).rejects.toMatchObject({ code: 3 });
  unlockPhone();
});
