import { Linking } from 'react-native';

import { addLinkListener } from '@/platform/links';
import { cancelReadingTag, readTag } from '.';

/** As the library does it: a request takes over the listening that it finds, and a cancel ends that a while later. */
const mockReader = { isListening: false, found: (): void => undefined };
jest.mock('react-native-nfc-manager', () => ({
  __esModule: true,
  NfcTech: {},
  default: {
    start: async () => undefined,
    requestTechnology: () => {
      mockReader.isListening = true;
      return new Promise<void>((resolve) => (mockReader.found = resolve));
    },
    getTag: async () => ({ ndefMessage: [{ tnf: 1, type: [0x55], payload: [4, 0x61] }] }),
    cancelTechnologyRequest: async () => {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      mockReader.isListening = false;
    },
  },
}));

jest.useFakeTimers();

test('a reading right after a cancel hears its tag, whose link opens nothing then; one cancelled before it began holds no reader', async () => {
  void cancelReadingTag();
  const abandoned = readTag().catch(() => 'cancelled');
  void cancelReadingTag();
  const reading = readTag();
  await jest.advanceTimersByTimeAsync(2000);
  expect(await abandoned).toBe('cancelled');
  expect(mockReader.isListening).toBe(true);
  mockReader.found();
  expect(await reading).toBe('https://a');

  // Android finds the tag again under the phone, and would open its link.
  const opened = jest.fn();
  const listen = jest.spyOn(Linking, 'addEventListener');
  addLinkListener(opened);
  const arrive = (url: string) => (listen.mock.lastCall![1] as (event: { url: string }) => void)({ url });
  arrive('https://a');
  arrive('https://b');
  await jest.advanceTimersByTimeAsync(60_000);
  arrive('https://a');
  expect(opened.mock.calls).toEqual([['https://b'], ['https://a']]);
});
