/** A state or a country: its row, with its key as `id`. */
export interface Place {
  id: string;
  name?: string | null;
}

export interface Country extends Place {
  /** Not known of one that came with its state. */
  hasStates?: boolean;
}

/** An address while it is typed. */
export interface Address {
  street1: string | null;
  street2: string;
  city: string | null;
  zip: string;
  state: Place | null;
  country: Country | null;
}

export const EMPTY_ADDRESS: Address = {
  street1: null,
  street2: '',
  city: null,
  zip: '',
  state: null,
  country: null,
};

type CompleteAddress = Address & { street1: string; city: string; country: Country };

/** Many countries have no states to choose from. */
export const needsState = ({ state, country }: Address): boolean => !state && country?.hasStates !== false;

export const isAddressComplete = (address: Address): address is CompleteAddress =>
  Boolean(address.street1 && address.city && address.country && !needsState(address));

export const isAddressStarted = ({ street1, street2, city, zip, state, country }: Address): boolean =>
  Boolean(street1 || street2 || city || zip || state || country);

/** An address is given whole or not at all. */
export const isAddressIncomplete = (address: Address): boolean =>
  isAddressStarted(address) && !isAddressComplete(address);
