/*
 * Tests the creation of clients, job locations and regions, and the phone and coordinate rules
 * applied while typing. The tests that create something go through `tables` and then read all
 * addresses back, because a stray or missing address row is what they mainly guard against. The
 * region tests drive the screen itself and look at what it hands to `onSubmit`.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { formatPhoneNumber, isPhoneNumber } from '@/app/kit/inputs/phoneNumbers';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import type { Address } from './addresses';
import { isValidLatitude, isValidLongitude } from './coordinates';
import { createClient, createJobLocation } from './createEntities';
import { CreateRegionScreen } from './CreateRegionScreen';

withDatabase();
// The region test presses SAVE twice in short order, and with an interval the second press could
// be dropped as a double tap.
doubleTap.interval = 0;

/**
 * The outer spaces and empty strings are deliberate: the tests expect "1 Mill Rd" to be stored
 * trimmed and an empty second street to become null.
 */
const address: Address = {
  street1: ' 1 Mill Rd ',
  street2: '',
  city: 'Banff ',
  zip: '',
  state: { id: 'ab' },
  country: { id: 'ca' },
};
const addresses = () => DatabaseBase.getFilteredData({ table: tables.Addresses });

test('phone numbers and coordinates while they are typed', () => {
  // Each row holds the typed text, the text expected in its place, and whether that is a whole
  // number, false if left out. Seven digits are grouped as far as they go, a leading 1 is dropped
  // once ten digits follow it, and what doesn't fit, such as eleven digits without that 1, stays
  // as typed.
  const phones = [
    ['555', '555'],
    ['(555) 1', '(555) 1'],
    ['(555) 123-', '(555) 123'],
    ['5551234', '(555) 123-4'],
    ['5551234567', '(555) 123-4567', true],
    ['1 555 123 4567', '(555) 123-4567', true],
    ['+1 555 123', '+1 555 123'],
    ['+1 555 123 456', '+1 555 123 456'],
    ['+1 555 123 4567', '(555) 123-4567', true],
    ['(555) 123-45678', '(555) 123-45678'],
    ['+44 20 7946 0958', '+44 20 7946 0958', true],
    ['+44', '+44'],
    ['020 7946 09581', '020 7946 09581'],
  ] as const;
  for (const [typed, shown, isWhole = false] of phones) {
    // The typed text stands on both sides so that a failure shows which row it belongs to.
    expect([typed, formatPhoneNumber(typed), isPhoneNumber(shown)]).toEqual([typed, shown, isWhole]);
  }
  // The rejected ones each break another rule: 90 takes no decimals, 91 is out of range, ".5"
  // lacks a leading digit, and the last has thirteen decimals where twelve are allowed.
  expect(
    ['-90', '5.', '+89.123456789012', '90.0', '91', '.5', '1.1234567890123'].filter(isValidLatitude),
  ).toEqual(['-90', '5.', '+89.123456789012']);
  // Likewise 180 takes no decimals, and a sign alone isn't enough.
  expect(['180', '-179.9', '99', '180.5', '181', '-'].filter(isValidLongitude)).toEqual([
    '180',
    '-179.9',
    '99',
  ]);
});

test('a client that fails leaves no address behind, so the next try writes it once', async () => {
  // Only the first call is made to fail; the second try reaches the real `saveEdited`.
  jest.spyOn(tables.Client, 'saveEdited').mockRejectedValueOnce(new Error('disk full'));
  const create = () => createClient(' Acme ', { phone: '(555) 123-4567', email: '' }, address);
  await expect(create()).rejects.toThrow('disk full');
  const client = await create();
  expect(client).toMatchObject({ name: 'Acme', phone: '5551234567', email: null });
  // The array must match in length as well, so an address left by the failed try would break this.
  expect(await addresses()).toMatchObject([
    { addressID: client.addressID, street: '1 Mill Rd', street2: null },
  ]);
});

test("a job's location holds its address itself, and a position only when both halves are given", async () => {
  // Only the latitude is filled in, and the result must then drop it too.
  const location = await createJobLocation(
    { name: ' Pit ' },
    address,
    { latitude: '51.2', longitude: '' },
    { userID: 'me' },
  );
  expect(location).toMatchObject({
    name: 'Pit',
    city: 'Banff',
    stateID: 'ab',
    latitude: null,
    createdByID: 'me',
  });
  expect(await addresses()).toEqual([]);
});

test('a region waits for a whole address, whose state brings its country, and for a valid website', async () => {
  // The state's `countryID` is what lets the screen fill in Canada after Alberta is picked.
  await tables.Countries.saveData([{ countryID: 'ca', name: 'Canada' }]);
  await tables.States.saveData([{ stateID: 'ab', name: 'Alberta', countryID: 'ca' }]);
  const onSubmit = jest.fn();
  render(<CreateRegionScreen onSubmit={onSubmit} />);
  const type = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
  type('Name', 'North');
  // Switching the company's details off makes the region need an address of its own, and shows up
  // as `useCompanyInfo: 0` in the result.
  fireEvent.press(screen.getByTestId('Use Company Info Toggle Switch true'));
  type('City', 'Banff');
  // A name and a city don't make a whole address yet.
  expect(screen.getByTestId('SAVE')).toBeDisabled();

  type('Street Address', '1 Mill Rd');
  fireEvent.press(screen.getByTestId('State Tab'));
  fireEvent.press(await screen.findByText('Alberta'));
  // Nobody picks the country: it has to appear by itself before the test goes on.
  await screen.findByText('Canada');
  // A bad website doesn't disable the button. It is refused on the press, with an alert that must
  // be answered before the next try.
  type('Website', 'north.test');
  fireEvent.press(screen.getByTestId('SAVE'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Invalid Website'));
  answerAlert(currentAlert()!, null);

  type('Website', 'www.north.test');
  await waitFor(() => expect(screen.getByTestId('SAVE')).toBeEnabled());
  fireEvent.press(screen.getByTestId('SAVE'));
  // Exactly one call shows that the refused press submitted nothing.
  await waitFor(() => expect(onSubmit).toHaveBeenCalledTimes(1));
  const [region] = onSubmit.mock.calls[0];
  expect(region).toMatchObject({ name: 'North', useCompanyInfo: 0, website: 'www.north.test' });
  expect(await addresses()).toMatchObject([{ addressID: region.addressID, stateID: 'ab', countryID: 'ca' }]);
});

test('an address in a country without states is whole without one', async () => {
  // No state is stored for this country, so the form has none to ask for.
  await tables.Countries.saveData([{ countryID: 'ie', name: 'Ireland' }]);
  const onSubmit = jest.fn();
  render(<CreateRegionScreen onSubmit={onSubmit} />);
  const type = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
  type('Name', 'West');
  fireEvent.press(screen.getByTestId('Use Company Info Toggle Switch true'));
  type('Street Address', '1 Quay St');
  type('City', 'Galway');
  fireEvent.press(screen.getByTestId('Country Tab'));
  fireEvent.press(await screen.findByText('Ireland'));
  // Name, street, city and country are enough here, and the missing state is then stored as null.
  await waitFor(() => expect(screen.getByTestId('SAVE')).toBeEnabled());
  fireEvent.press(screen.getByTestId('SAVE'));
  await waitFor(() => expect(onSubmit).toHaveBeenCalled());
  expect(await addresses()).toMatchObject([{ city: 'Galway', stateID: null, countryID: 'ie' }]);
});
