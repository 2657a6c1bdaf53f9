import * as Location from 'expo-location';
import { PermissionsAndroid } from 'react-native';

import { inTime, plainDelay } from './inTime';
import { askAlone } from './permissions';

export interface DevicePosition {
  coords: { latitude: number; longitude: number; accuracy: number | null };
  /** Milliseconds since 1970. */
  timestamp: number;
}

export interface PositionOptions {
  enableHighAccuracy: boolean;
  timeout: number;
  /** A position as old as this, in milliseconds, will do. */
  maximumAge: number;
}

/** The codes of the web's geolocation: 1 permission denied, 2 position unavailable, 3 timeout. */
export class PositionError extends Error {
  constructor(
    readonly code: 1 | 2 | 3,
    message: string,
  ) {
    super(message);
  }
}

const { ACCESS_FINE_LOCATION: EXACT, ACCESS_COARSE_LOCATION: ROUGH } = PermissionsAndroid.PERMISSIONS;

/**
 * Fails with code 1 when the person refuses; the rough position is enough. The location module would ask too, but it
 * may be busy with other work, and this wait has no end of its own.
 */
export async function requestPositionPermission(): Promise<void> {
  // Else the phone would ask for the exact one again, or cover the app for a moment, at each position.
  if (await PermissionsAndroid.check(ROUGH)) return;
  const answers = await askAlone(() => PermissionsAndroid.requestMultiple([EXACT, ROUGH]));
  if (answers[ROUGH] !== 'granted') throw new PositionError(1, 'The location permission was refused.');
}

/** Fails with code 3 unless it comes in time. A locked phone tells the app no position, so there the time is over. */
async function demandInTime<Result>(
  work: Promise<Result>,
  milliseconds: number,
  delay?: typeof plainDelay,
): Promise<Result> {
  const found = await inTime(
    work.then((result) => ({ result })),
    milliseconds,
    delay,
  );
  if (!found) throw new PositionError(3, 'No position came in time.');
  return found.result;
}

/** Asks for the permission when it hasn't been given yet; the time a person takes to answer doesn't count. */
export async function getCurrentPosition({
  enableHighAccuracy,
  timeout,
  maximumAge,
}: PositionOptions): Promise<DevicePosition> {
  await requestPositionPermission();
  try {
    const known = await demandInTime(Location.getLastKnownPositionAsync({ maxAge: maximumAge }), timeout);
    if (known) return known;
    // Where the phone's positions are switched off, this asks the person to switch them on.
    // Its dialog stops the timers of the app below, as locking the phone does.
    await demandInTime(Location.enableNetworkProviderAsync(), timeout, plainDelay);
    const accuracy = enableHighAccuracy ? Location.Accuracy.High : Location.Accuracy.Balanced;
    return await demandInTime(Location.getCurrentPositionAsync({ accuracy }), timeout);
  } catch (error) {
    if (error instanceof PositionError) throw error;
    throw new PositionError(2, error instanceof Error ? error.message : String(error));
  }
}
