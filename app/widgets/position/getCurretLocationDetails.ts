import { getCurrentPosition, requestPositionPermission } from '@/platform/position';

/** Where the phone is, as the part of a map to show around it. */
export interface LocationDetails {
  latitude: number;
  longitude: number;
  latitudeDelta: number;
  longitudeDelta: number;
  /** In metres. */
  accuracy: number | null;
  /** Milliseconds since 1970. */
  timestamp: number;
}

const SHOWN_DEGREES = 0.005;

/** Fails with an error whose code is one of `LOCATION_ERROR`: hand it to `handleLocationError`. */
export async function getCurretLocationDetails(): Promise<LocationDetails> {
  const { coords, timestamp } = await getCurrentPosition({
    enableHighAccuracy: true,
    timeout: 20_000,
    maximumAge: 10 * 60_000,
  });
  return {
    latitude: coords.latitude,
    longitude: coords.longitude,
    latitudeDelta: SHOWN_DEGREES,
    longitudeDelta: SHOWN_DEGREES,
    accuracy: coords.accuracy,
    timestamp,
  };
}

/** For screens that ask before they need a position. Fails when the person refuses. @spare */
export const requestLocationPermission = requestPositionPermission;
