import { type Address, isAddressComplete, isAddressStarted } from './addresses';
import { isValidLatitude, isValidLongitude } from './coordinates';

export interface TypedCoordinates {
  latitude: string;
  longitude: string;
}

const isGiven = (text: string): boolean => text !== '' && text !== '-';

/** A place needs an address or coordinates, and whichever is begun must be completed. */
export function stillRequired(address: Address, { latitude, longitude }: TypedCoordinates) {
  const hasAddress = isAddressComplete(address);
  const [hasLatitude, hasLongitude] = [isGiven(latitude), isGiven(longitude)];
  const hasCoordinates = hasLatitude && hasLongitude;
  return {
    address: isAddressStarted(address) ? !hasAddress : !hasCoordinates,
    gps: hasLatitude || hasLongitude ? !hasCoordinates : !hasAddress,
  };
}

/** What a coordinate's field holds after a key; null where the key is refused. */
export function typedCoordinate(name: keyof TypedCoordinates, text: string): string | null {
  if (text === '' || text === '-') return text;
  return (name === 'latitude' ? isValidLatitude : isValidLongitude)(text) ? text : null;
}

export const withOtherSign = (text: string): string =>
  text.startsWith('-') ? text.slice(1) : `-${text.replace(/^\+/, '')}`;
