/*
 * Runs the scanner against a pretended radio, from the raw bytes of a frame to the answer and the
 * alert. The methods of BleManager are replaced by ones that read and set the shared radio object,
 * and send plays a beacon by calling the handler that was registered last. Time is faked, so the
 * minute of listening passes at once. The scanner is one object for all tests, so beacons heard in
 * one stay known in the next unless a scan takes them.
 */
import { PermissionsAndroid } from 'react-native';
import BleManager from 'react-native-ble-manager';

import { answerAlert, currentAlert } from '@/platform/alerts';
import { BeaconScanner } from './BeaconScanner';

const radio = { state: 'on', isScanning: false, hear: (_: object): void => undefined };
Object.assign(BleManager, {
  checkState: async () => radio.state,
  isStarted: async () => true,
  scan: async () => void (radio.isScanning = true),
  stopScan: async () => void (radio.isScanning = false),
  onDiscoverPeripheral: (hear: typeof radio.hear) => {
    radio.hear = hear;
    return { remove: () => undefined };
  },
});

const send = (id: string, bytes: number[]) =>
  radio.hear({ id, advertising: { serviceData: { feaa: { bytes } } } });
/**
 * The voltage stands in the third and fourth byte, the high one first: 3012 becomes 0x0b and 0xc4,
 * as 11 * 256 + 196 = 3012.
 */
const telemetry = (millivolts: number) => [
  0x20,
  0,
  millivolts >> 8,
  millivolts & 0xff,
  ...Array<number>(10).fill(0),
];
/**
 * The last six bytes are the instance id, which the first test scans for as A1B203D4E5F6; 0x03
 * must keep its leading zero.
 */
const identity = [0, 0xee, ...Array<number>(10).fill(7), 0xa1, 0xb2, 0x03, 0xd4, 0xe5, 0xf6];
/**
 * Even with no time to pass, this lets waiting promises go on.
 */
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

function told() {
  const alert = currentAlert();
  if (alert) answerAlert(alert, null);
  return alert?.message;
}

beforeEach(() => {
  jest.useFakeTimers();
  radio.state = 'on';
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
});
afterEach(() => jest.useRealTimers());

test('name and voltage come in two frames; what others sent meanwhile answers one later scan', async () => {
  const scan = BeaconScanner.scan('A1B203D4E5F6');
  // The scan registers its handler only after several awaits; a frame sent before that would reach
  // nobody.
  await pass();
  send('AA:00', identity);
  send('BB:0C', telemetry(2900));
  send('BB:0C', telemetry(2800));
  // Encrypted, cut short, and an address of a page.
  for (const bytes of [[0x20, 1, 9, 9], [0x20], [0x10, 0, 3, 4]]) send('AA:00', bytes);
  // Shares its radio address with the identity frame, which is how the voltage finds its instance
  // id.
  send('AA:00', telemetry(3012));
  expect(await scan).toBe(3012);
  await pass();
  expect(radio.isScanning).toBe(false);

  // Answered from what was heard during the first scan, with the first voltage, 2900, and not the
  // later 2800.
  expect(await BeaconScanner.scan('bb:0c')).toBe(2900);
  // The same beacon without the colon. The scan before took it from the list, so this one has to
  // listen, and hears nothing.
  const again = BeaconScanner.scan('bb0c');
  await pass(60_000);
  expect([await again, told(), radio.isScanning]).toEqual([
    '0',
    'Beacon was not found after 1 minute',
    false,
  ]);
});

test('a scan that is given up at any step before the radio runs leaves it off, and no alert follows', async () => {
  for (let steps = 0; steps < 30; steps += 1) {
    const scan = BeaconScanner.scan('nobody');
    // Each round lets one more turn of the promise queue go by, so the stop falls at another point
    // of the start.
    for (let step = 0; step < steps; step += 1) await Promise.resolve();
    BeaconScanner.stopScan(true);
    // A full minute, so that a timeout left running would show its alert.
    await pass(60_000);
    expect([await scan, told(), radio.isScanning]).toEqual([null, undefined, false]);
  }
});

test.each([
  ['unsupported', true, 'Bluetooth scanning is unavailable'],
  ['off', true, 'Beacon Permissions error: Bluetooth is switched off'],
  ['on', false, 'Please enable bluetooth and location permissions'],
])('radio %s, permitted %s: the person is told why nothing is heard', async (state, isPermitted, message) => {
  radio.state = state;
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(isPermitted);
  // An empty answer grants none of the permissions.
  jest.spyOn(PermissionsAndroid, 'requestMultiple').mockResolvedValue({} as never);
  expect([await BeaconScanner.scan('nobody'), told()]).toEqual([null, message]);
});
