import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { AssetLocationView } from '@/KorvaneLib/Database/tables/assets/AssetLocationTable';
import type { Coordinate } from '@/platform/maps/types';
import { settings } from '@/platform/settings';

/** A location as the maps need it. Stored coordinates are texts, and may be anything. */
export interface Place {
  locationID?: string | null;
  name?: string | null;
  latitude?: string | number | null;
  longitude?: string | number | null;
}

/** The extent of a map around a town, and around a yard. */
export const FAR = { latitudeDelta: 0.0922, longitudeDelta: 0.0421 } as const;
export const NEAR = { latitudeDelta: 0.005, longitudeDelta: 0.005 } as const;

function degrees(value: unknown, limit: number): number | null {
  const number = toNumber(value);
  return number !== null && Math.abs(number) <= limit ? number : null;
}

/** Null unless both coordinates are numbers that lie on the earth. */
export function pointOf(place: Place | null | undefined): Coordinate | null {
  const latitude = degrees(place?.latitude, 90);
  const longitude = degrees(place?.longitude, 180);
  return latitude === null || longitude === null ? null : { latitude, longitude };
}

/** Where a map opens: at the place, as far as that is known. */
export const openingPoint = (place: Place | null | undefined): Coordinate => ({
  latitude: degrees(place?.latitude, 90) ?? settings.DEFAULT_MAP_CENTER.latitude,
  longitude: degrees(place?.longitude, 180) ?? settings.DEFAULT_MAP_CENTER.longitude,
});

/** One pin for each location of these assets, which may spell its id in several ways. The list's query reads a coordinate that is no number as 0. */
export function pinsOf(assets: readonly Place[]): (Coordinate & { locationID: string })[] {
  const pins = new Map<string, Coordinate>();
  for (const asset of assets) {
    const point = pointOf(asset);
    if (asset.locationID && point?.latitude && point.longitude)
      pins.set(asset.locationID.toLowerCase(), point);
  }
  return [...pins].map(([locationID, point]) => ({ locationID, ...point }));
}

type Address = Partial<
  Pick<AssetLocationView, 'street' | 'city' | 'state' | 'stateAbbreviation' | 'postalCode'>
>;

/** "12 Mill Road, Springfield, IL 62701", as far as that is known. */
export const addressLine = ({ street, city, state, stateAbbreviation, postalCode }: Address): string =>
  [street?.trim() && `${street},`, city?.trim() && `${city},`, stateAbbreviation || state, postalCode]
    .filter(Boolean)
    .join(' ')
    .trim();

/** Its address, else its coordinates. */
export function placeLine(place: Place & Address): string {
  const address = addressLine(place);
  const latitude = toNumber(place.latitude);
  if (address || latitude === null) return address;
  return `ϕ ${latitude.toFixed(6)}  λ ${toNumber(place.longitude)?.toFixed(6) ?? ''}`;
}
