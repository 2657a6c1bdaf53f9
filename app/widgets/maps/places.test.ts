/*
 * Checks which stored coordinates become pins, and how a place is written as one line when parts
 * of it are missing.
 */
import { pinsOf, placeLine } from './places';

test('a location gives one pin; a coordinate that is 0, no number or off the earth gives none', () => {
  const at = (locationID: string, latitude: string | number | null) => ({
    locationID,
    latitude,
    longitude: '2',
  });
  // Both spellings of 1.5 share the id a, so they end as one pin. The 0 passes the range check and
  // is dropped afterwards by pinsOf itself.
  const pins = pinsOf([
    at('a', '1.5'),
    at('a', 1.5),
    at('b', 0),
    at('c', 'north'),
    at('d', null),
    at('e', 91),
  ]);
  expect(pins).toEqual([{ locationID: 'a', latitude: 1.5, longitude: 2 }]);
});

test.each([
  [
    {
      street: '5 Elm',
      city: 'Ash',
      state: 'Texas',
      stateAbbreviation: 'TX',
      postalCode: '77',
      latitude: '1',
    },
    '5 Elm, Ash, TX 77',
  ],
  [{ street: ' ', state: 'Texas' }, 'Texas'],
  [{ latitude: '12.5', longitude: '-3.25' }, 'ϕ 12.500000  λ -3.250000'],
  [{ latitude: 'north' }, ''],
])('the line of %j', (place, line) => {
  expect(placeLine(place)).toBe(line);
});
