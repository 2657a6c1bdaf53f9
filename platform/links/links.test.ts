/*
 * Checks which kinds of address openURL hands to the phone's Linking and which it refuses.
 */
import { Linking } from 'react-native';

import { openURL } from '.';

test.each([
  ['https://server.example/page', true],
  ['MAILTO:a@b.example?subject=x', true],
  ['tel:5550100', true],
  ['market://details?id=com.korvane.client', true],
  ['intent://scan/#Intent;scheme=zxing;end', false],
  ['javascript:alert(1)', false],
  ['file:///data/x', false],
  ['', false],
])('%p is handed to the phone: %p', async (address, opened) => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  // A refused address rejects; that is swallowed, and the count of calls decides.
  await openURL(address).catch(() => undefined);
  expect(open).toHaveBeenCalledTimes(opened ? 1 : 0);
  open.mockRestore();
});
