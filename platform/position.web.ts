import type { DevicePosition, PositionOptions } from './position';

/** The browser's own errors carry the same codes. */
export function getCurrentPosition(options: PositionOptions): Promise<DevicePosition> {
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options));
}

/** A browser asks only together with the first position. */
export async function requestPositionPermission(): Promise<void> {
  try {
    await getCurrentPosition({ enableHighAccuracy: false, timeout: 20_000, maximumAge: Infinity });
  } catch (error) {
    if ((error as GeolocationPositionError).code === 1) throw error;
  }
}
