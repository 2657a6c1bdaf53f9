/*
 * Turns typed form values into new rows for clients, contacts, job locations and regions. Every
 * function lays the tidied values over the table's new record and passes the result to saveEdited.
 * Clients and regions point to an address in a row of its own, so they work inside one
 * transaction; the other two write a single row through the plain tables. Names and contact
 * details are not checked here, so callers have to do that first.
 */
import { phoneRemoveSpecialCharacters } from '@/app/kit/inputs/phoneNumbers';
import { inTransaction, tables, type Tables } from '@/KorvaneLib/Database/registry';
import type { ClientRow } from '@/KorvaneLib/Database/tables/jobs/ClientTable';
import type { ContactRow } from '@/KorvaneLib/Database/tables/jobs/ContactsTable';
import type { JobLocationRow } from '@/KorvaneLib/Database/tables/jobs/JobLocationsTable';
import type { RegionRow } from '@/KorvaneLib/Database/tables/reference/RegionTable';
import { type Address, isAddressComplete } from './addresses';

/** The ways to reach somebody, as they were typed. */
export interface ContactDetails {
  phone?: string;
  /**
   * Of the functions here only createRegion stores this and the website.
   */
  fax?: string;
  email?: string;
  website?: string;
}

interface User {
  userID?: string | null;
}

/**
 * Spread last into a row, so that these two ids win over those of the new record.
 */
const madeBy = ({ userID }: User) => ({ createdByID: userID, updatedByID: userID });

/** Stores an address that is complete, and gives its id. The server must learn of it before its owner. */
async function createAddress(address: Address, { Addresses }: Tables): Promise<string | null> {
  // An incomplete address is dropped without an error: the owner is then saved with a null
  // addressID.
  if (!isAddressComplete(address)) return null;
  const { addressID } = await Addresses.saveEdited(null, {
    ...(await Addresses.getNewRecord()),
    street: address.street1.trim(),
    street2: address.street2 ? address.street2.trim() : null,
    city: address.city,
    postalCode: address.zip ? address.zip.trim() : null,
    stateID: address.state?.id ?? null,
    countryID: address.country.id,
  });
  return addressID;
}

export function createClient(
  name: string,
  { phone, email }: ContactDetails,
  address: Address,
): Promise<ClientRow> {
  // The address is awaited while the client's values are still being put together, so its row is
  // written before the client's. Both go through `within`; the plain tables would leave the
  // transaction.
  return inTransaction(async (within) =>
    within.Client.saveEdited(null, {
      ...(await within.Client.getNewRecord()),
      name: name.trim(),
      phone: phoneRemoveSpecialCharacters(phone),
      email: email || null,
      addressID: await createAddress(address, within),
    }),
  );
}

export async function createContact(
  { name, phone, email }: ContactDetails & { name: string },
  clientID: string,
  user: User,
): Promise<ContactRow> {
  // An email left empty is stored as null, not as an empty string.
  return tables.Contacts.saveEdited(null, {
    ...(await tables.Contacts.getNewRecord()),
    name: name.trim(),
    phone: phoneRemoveSpecialCharacters(phone),
    email: email || null,
    clientIDs: [clientID],
    ...madeBy(user),
  });
}

/** A job's location holds its address in columns of its own. */
export async function createJobLocation(
  { name, description }: { name?: string | null; description?: string | null },
  address: Address,
  { latitude, longitude }: { latitude?: string | null; longitude?: string | null },
  user: User,
): Promise<JobLocationRow> {
  // Spreading false or null adds nothing, so an incomplete address leaves the new record's columns
  // as they were. Coordinates are taken only as a pair: "51.5" with an empty longitude stores
  // neither, while "0" is a text that counts as given.
  return tables.JobLocations.saveEdited(null, {
    ...(await tables.JobLocations.getNewRecord()),
    name: name ? name.trim() : null,
    description: description ? description.trim() : null,
    ...(isAddressComplete(address) && {
      street: address.street1.trim(),
      street2: address.street2.trim(),
      postalCode: address.zip.trim(),
      city: address.city.trim(),
      countryID: address.country.id,
      stateID: address.state?.id ?? null,
    }),
    ...(latitude && longitude ? { latitude: parseFloat(latitude), longitude: parseFloat(longitude) } : null),
    ...madeBy(user),
  });
}

export function createRegion(
  { name, useCompanyInfo }: { name: string; useCompanyInfo: boolean },
  address: Address,
  { phone, fax, email, website }: ContactDetails,
  autoAssignCrew: boolean,
): Promise<RegionRow> {
  // A region that uses the company's info gets no address row, even if a complete address was
  // typed. Both switches are stored as 1 or 0.
  return inTransaction(async (within) =>
    within.Region.saveEdited(null, {
      ...(await within.Region.getNewRecord()),
      name: name.trim(),
      useCompanyInfo: useCompanyInfo ? 1 : 0,
      addressID: useCompanyInfo ? null : await createAddress(address, within),
      phone: phoneRemoveSpecialCharacters(phone),
      fax: phoneRemoveSpecialCharacters(fax),
      email: email?.trim(),
      website: website?.trim(),
      autoAssignCrew: autoAssignCrew ? 1 : 0,
    }),
  );
}
