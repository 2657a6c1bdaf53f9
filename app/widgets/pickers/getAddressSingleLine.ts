export interface AddressLine {
  street?: string | null;
  street2?: string | null;
  city?: string | null;
  /** The state's name. */
  state?: string | null;
  postalCode?: string | null;
  latitude?: number | null;
  longitude?: number | null;
}

/** An address in one line; a place without a street is told by its coordinates. */
export function getAddressSingleLine(address: AddressLine): string {
  const { street, street2, city, state, postalCode, latitude, longitude } = address;
  if (street) {
    const lines = [street, ...(street2 ? [street2] : []), city ?? '', ''];
    return `${lines.join(', ')}${state ? `${state} ` : ''}${postalCode ?? ''}`;
  }
  return latitude ? `${latitude}, ${longitude}` : '';
}
