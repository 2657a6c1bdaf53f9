/*
 * Checks what a person and a caller get when the phone gives a position or fails to. The position
 * call is replaced by a mock that each case of the first test primes with one answer, while
 * records come from a real database made for this file. Alerts are read and answered through told,
 * so none is left standing for the next check.
 */
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { getCurrentPosition, PositionError } from '@/platform/position';
import { getRequiredLocation } from './getRequiredLocation';
import { handleLocationError } from './handleLocationError';

// Only the call for the position is replaced; PositionError and the rest of the module stay real.
jest.mock('@/platform/position', () => ({
  ...jest.requireActual('@/platform/position'),
  getCurrentPosition: jest.fn(),
}));

const position = jest.mocked(getCurrentPosition);

beforeAll(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'position.db' }));
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'position.db' });
});

/** The alert that stands there, answered with its first button. */
function told() {
  // Answering clears the alert, so a second call tells only of a newer one. Without an alert the
  // result is null.
  const alert = currentAlert();
  if (alert) answerAlert(alert, alert.buttons[0]!);
  return alert && [alert.message, ...alert.buttons.map(({ text }) => text)];
}

test('work that needs a position gets it, the reason why there is none, or nothing', async () => {
  // The 900 milliseconds are dropped in the expected time, and 10:00 UTC reads as 11:00 at an
  // offset of one hour.
  const timestamp = Date.parse('2024-03-05T10:00:07.900Z');
  position.mockResolvedValueOnce({ coords: { latitude: 52.5, longitude: 13.4, accuracy: 900 }, timestamp });
  expect(await getRequiredLocation()).toMatchObject({
    latitude: 52.5,
    longitude: 13.4,
    gpsCapturedOn: '2024-03-05T11:00:07+01:00',
  });

  position.mockRejectedValueOnce(new PositionError(3, 'late'));
  const withoutPosition = await getRequiredLocation();
  expect(withoutPosition).toMatchObject({ name: 'location services error code: 3' });
  // A missing longitude and one that is null count alike.
  expect(withoutPosition?.longitude ?? null).toBeNull();
  // A timeout raises no alert here: the reason travels in the name of the record.
  expect(told()).toBeNull();

  position.mockRejectedValueOnce(new PositionError(1, 'refused'));
  expect(await getRequiredLocation()).toBeNull();
  expect(told()).toEqual([
    'Location permission was not granted. Location is required for this feature.',
    'CANCEL',
    'Open Settings',
  ]);
});

// The last column counts the buttons. Code 9 is none of LOCATION_ERROR and so takes the default
// branch.
test.each([
  [1, 'Location permission was not granted.', 2],
  [2, 'No location provider. Please verify device location settings.', 1],
  [3, 'Location provider timed out. Please verify device location settings.', 1],
  [9, 'Unknown Error', 1],
])('the failure with code %p is told as %p', (code, message, buttons) => {
  handleLocationError({ code });
  const [shown, ...answers] = told()!;
  expect([shown, answers.length]).toEqual([message, buttons]);
});
