/*
 * Adds countries, states, regions with their addresses, yards and units of measure. The order
 * follows the links: the identifier of a country goes into its states, and those of the states
 * into addresses and locations. Regions, yards and units are keyed by name, and that is how other
 * parts of the sample find them.
 */
import type { Sample } from './Sample';

/**
 * Each region lies in the state at the same position in states, so a fourth region needs a fourth
 * state; without one, addReference would throw.
 */
export const regionNames = ['Alder Ridge', 'Côte-Nord', 'Millbrook "South"'] as const;

const states = [
  ['Alberta', 'AB'],
  ['British Columbia', 'BC'],
  ['Québec', 'QC'],
] as const;

/**
 * The third item is the number of gallons in one unit, or null where there is no such conversion.
 * An ounce is 1 / 128 = 0.0078125.
 */
const units = [
  ['Gallon', 'gal', 1],
  ['Litre', 'L', 0.264172],
  ['Ounce', 'oz', 0.0078125],
  ['Gram', 'g', null],
  ['Each', 'ea', null],
  ['Hour', 'h', null],
  ['Metre', 'm', null],
  ['Year', 'yr', null],
] as const;

/**
 * The state is a position in states. A yard may lack street and city, but has coordinates in any
 * case.
 */
export const yards = [
  {
    name: 'Main yard',
    street: '12 Foundry Lane',
    city: 'Alder Ridge',
    state: 0,
    latitude: 53.541,
    longitude: -113.494,
  },
  {
    name: "Miller's Crossing",
    street: "4 Miller's Road",
    city: 'Thornhill',
    state: 0,
    latitude: 53.612,
    longitude: -113.382,
  },
  { name: 'Compressor station 7', street: null, city: null, state: 0, latitude: 53.487, longitude: -113.701 },
  {
    name: 'Quai des Ormes',
    street: '88, rue du Quai',
    city: 'Sept-Rivières',
    state: 2,
    latitude: 50.213,
    longitude: -66.381,
  },
  {
    name: 'Harbour "B" gate',
    street: '301 Harbour Street',
    city: 'Port Ellis',
    state: 1,
    latitude: 49.289,
    longitude: -123.111,
  },
] as const;

/** Countries, regions, places and units: what nearly every other row points to. */
export function addReference(sample: Sample): void {
  const { seed } = sample;
  const createdOn = seed.at(-400);
  const stamps = { createdOn, updatedOn: createdOn };

  // Kept because all states, addresses and locations below belong to this country; the second
  // country has none.
  const countryID = sample.add('countries', 'Canada', {
    name: 'Canada',
    abbreviation: 'CA',
    updatedOn: createdOn,
    deleted: false,
  });
  sample.add('countries', 'Ireland', {
    name: 'Ireland',
    abbreviation: 'IE',
    updatedOn: createdOn,
    deleted: false,
  });
  const stateIDs = states.map(([name, abbreviation]) =>
    sample.add('states', name, { name, abbreviation, countryID, updatedOn: createdOn, deleted: false }),
  );

  regionNames.forEach((name, index) => {
    // Quotes are taken out of the city, so Millbrook "South" becomes Millbrook South, while the
    // region's own name keeps them.
    const addressID = sample.add('addresses', `region ${name}`, {
      street: `${10 + index} Station Road`,
      street2: null,
      city: name.replaceAll('"', ''),
      postalCode: `T${index}A 1B${index}`,
      stateID: stateIDs[index]!,
      state: states[index]![0],
      countryID,
      country: 'Canada',
      clientID: null,
      deleted: false,
      ...stamps,
    });
    sample.add('regions', name, {
      name,
      logoID: null,
      addressID,
      useCompanyInfo: index === 0,
      phone: `555-01${index}0`,
      fax: null,
      website: 'https://alder-ridge.test',
      email: `region${index + 1}@sample.test`,
      autoAssignCrew: false,
      deleted: false,
      ...stamps,
    });
  });

  // A null street makes the postal code null as well. Coordinates are stored as text.
  yards.forEach(({ name, street, city, state, latitude, longitude }) =>
    sample.add('locations', name, {
      name,
      street,
      street2: null,
      city,
      postalCode: street && 'T5J 2R7',
      countryID,
      country: 'Canada',
      stateID: stateIDs[state]!,
      state: states[state][0],
      latitude: String(latitude),
      longitude: String(longitude),
      gpsCapturedOn: createdOn,
      isDeleted: false,
      ...stamps,
    }),
  );

  // The flag is derived from the rate, so the two can't disagree.
  units.forEach(([name, abbreviation, conversionRateToGallons]) =>
    sample.add('unitsOfMeasure', name, {
      name,
      abbreviation,
      convertableToGallons: conversionRateToGallons !== null,
      conversionRateToGallons,
      updatedOn: createdOn,
      deleted: false,
    }),
  );
}
