/*
 * Renders the whole app and steers it from outside: the session subject, forced reachability, the
 * store and spied-on server calls stand for what happens to a device. The first part checks which
 * page is shown for each session, connection and version; the rest checks renewals, what is
 * downloaded and when, the cover of a first download and the clearing of old data. Store and
 * module state live on between the tests, so some of them depend on their order or put things
 * back.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { View } from 'react-native';

import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { PushTokenRegistration } from '@/KorvaneLib/bridges/PushTokenRegistration';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { toDeviceTime } from '@/KorvaneLib/server/deviceTime';
import Korvane from '@/KorvaneLib/server/Korvane';
import { constants } from '@/KorvaneLib/server/apiConstants';
import { ApiError, INVALID_GRANT } from '@/KorvaneLib/server/KorvaneAPI';
import { uploadDelay } from '@/KorvaneLib/server/uploadTrigger';
import { answerAlert, currentAlert, showAlert } from '@/platform/alerts';
import { keyValueStore } from '@/platform/keyValueStore';
import { forceReachable } from '@/platform/reachability';
import * as alertTexts from '@/app/constants/alerts';
import { TabRoute } from '@/app/constants/routes';
import { MenuSettingIDs } from '@/app/constants/tabs';
import { setIsPendingPost } from '@/app/store/globalBannerStateReducer';
import { createMenuSettingsDetails, resetMenuSettingsDetails } from '@/app/store/menuSettings';
import { createMobileAppVersionData } from '@/app/store/mobileAppVersion';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { usualPauses } from '@/KorvaneLib/server/Retry';
import { handleAppStateChange } from './automaticDownloads';
import { RNKorvaneApp } from './RNKorvaneApp';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
/**
 * The prefix "mock" is needed: Jest lifts jest.mock calls above the other code and lets their
 * factories refer only to outer variables named that way.
 */
const mockPhone = { isLit: false };
jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: async () => void (mockPhone.isLit = true),
  deactivateKeepAwake: async () => void (mockPhone.isLit = false),
}));
// Keeps the tests from waiting out the usual delay before an upload.
uploadDelay.milliseconds = 1;

// The screens themselves are none of the navigator's business.
jest.mock('@/app/session/SignInScreen', () => ({ SignInScreen: () => mockScreen('sign-in') }));
jest.mock('@/app/session/ClientAccountsList', () => ({ ClientAccountsList: () => mockScreen('tenants') }));

/**
 * Defined after the factories that use it, which works because they call it only when a screen
 * renders.
 */
const mockScreen = (name: string) => <View testID={name} />;

const DAY = 86_400_000;

/**
 * By default a download succeeds at once and reports to its completion, if it was given one. Tests
 * that need an unfinished download override this for one call.
 */
const refreshData = jest
  .spyOn(Korvane, 'refreshData')
  .mockImplementation(async (completion) => completion?.({ ok: true, failed: [] }));
/**
 * Fails unless a test says otherwise, so a stale session stays stale and the pages shown for it
 * can be checked.
 */
const refreshToken = jest.spyOn(Korvane, 'refreshToken').mockRejectedValue(new Error('away'));
const hasData = jest.spyOn(Korvane, 'hasData');
const getPendingCounts = jest.spyOn(KorvaneNativePost, 'getPendingCounts');
jest.spyOn(PushTokenRegistration, 'handleFirebaseTokenRegistration').mockResolvedValue();
const removeAllExpiredData = jest.spyOn(Database, 'removeAllExpiredData').mockResolvedValue();

/**
 * Days from now, negative for the past: time(-2) lies 48 hours back.
 */
const time = (day: number) => new Date(Date.now() + day * DAY).toISOString();
const authenticated = {
  userID: 'u1',
  userName: 'tech@sample.test',
  shardID: '7',
  issued: time(0),
  expires: time(1),
  refreshExpiresIn: '28799',
} as Session;
/**
 * CLIENTMANAGER is a signed-in user without a tenant; STALE has a tenant but ran out two days ago.
 */
const sessions = {
  WAITING: 'WAITING',
  NONE: null,
  CLIENTMANAGER: { ...authenticated, shardID: null },
  STALE: { ...authenticated, issued: time(-3), expires: time(-2) },
  AUTHENTICATED: authenticated,
} as const;

/**
 * The connection is set before the session, so whatever reacts to the new session already finds
 * the right reachability. act lets the resulting updates settle.
 */
async function enter(status: keyof typeof sessions, connected = true): Promise<void> {
  await act(async () => {
    forceReachable(connected);
    currentSessionSubject.next(sessions[status]);
  });
}

const pages = {
  splash: 'splash',
  'sign-in': 'sign-in',
  tenants: 'tenants',
  toolstab: 'tabs',
  'Open in Play Store': 'update',
};
/**
 * Gives the first match in the order of pages, so a splash that is present wins over anything
 * rendered with it. Undefined means that none of them is there.
 */
const shown = () => Object.entries(pages).find(([testID]) => screen.queryByTestId(testID))?.[1];

beforeEach(async () => {
  // Clears the recorded calls but keeps the implementations given above.
  jest.clearAllMocks();
  getPendingCounts.mockResolvedValue({ total: 0, waiting: 0, due: 0 });
  hasData.mockResolvedValue(true);
  await lastDownload(String(Date.now()));
  // The database has to finish with the previous test's session first, or its late steps could run
  // into the next one.
  await waitFor(() => expect(Database.getDatabaseInitSteps().at(-1)).toBe('no session'));
  currentSessionSubject.next('WAITING');
  render(<RNKorvaneApp />);
});

const unknown = null;
const free = { version: null };
const forced = { version: '99', force: 1 };

// In the order in which the app learns of its versions: what is known once stays known.
describe.each([
  ['unknown', unknown, { CLIENTMANAGER: 'tabs', STALE: 'tabs', AUTHENTICATED: 'splash' }],
  ['free', free, { CLIENTMANAGER: 'tabs', STALE: 'tabs', AUTHENTICATED: 'tabs' }],
  ['forced', forced, { CLIENTMANAGER: 'update', STALE: 'update', AUTHENTICATED: 'update' }],
] as const)('update: %s', (_name, version, ready) => {
  // Dispatches nothing for the unknown version, since null ends the expression.
  beforeEach(() => act(() => version && store.dispatch(createMobileAppVersionData(version))));

  test.each([
    ['WAITING', true, 'splash', 'splash'],
    ['NONE', true, 'sign-in', 'sign-in'],
    ['CLIENTMANAGER', true, 'tenants', 'tenants'],
    ['CLIENTMANAGER', false, 'splash', ready.CLIENTMANAGER],
    ['STALE', false, 'splash', ready.STALE],
    ['STALE', true, 'splash', ready.STALE],
    ['AUTHENTICATED', false, 'splash', ready.AUTHENTICATED],
    ['AUTHENTICATED', true, 'splash', ready.AUTHENTICATED],
  ] as const)('%s, connected: %s', async (status, connected, before, after) => {
    await enter(status, connected);
    expect(shown()).toBe(before);
    // The menu settings are what a session with a tenant still waits for: the page is checked
    // before and after they arrive. They are cleared again below, because the store is shared with
    // the next case.
    act(() => store.dispatch(createMenuSettingsDetails([MenuSettingIDs.Home], 1, TabRoute.HOME)));
    expect(shown()).toBe(after);
    act(() => store.dispatch(resetMenuSettingsDetails()));
    expect(refreshToken).toHaveBeenCalledTimes(status === 'STALE' && connected ? 1 : 0);
  });
});

// The number is how often tellNotRenewed is called. A bare status 400 is not enough for a
// sign-out: the answer has to carry the INVALID_GRANT error, which the gateway's empty body lacks.
test.each([
  [
    'a refusal, which signs the user out and says so',
    new ApiError('Refused', { status: 400, data: { error: INVALID_GRANT } }),
    0,
  ],
  ["a gateway's refusal", new ApiError('Refused', { status: 400, data: '' }), 1],
  ['no answer', new Error('away'), 1],
])('a session that could not be renewed: %s', async (_name, failure, alerts) => {
  const tell = jest.spyOn(alertTexts, 'tellNotRenewed').mockImplementation();
  refreshToken.mockRejectedValueOnce(failure);
  await enter('STALE');
  expect(tell).toHaveBeenCalledTimes(alerts);
  tell.mockRestore();
});

test('a renewal that failed is tried again by itself, and whoever waits for it can do so at once', async () => {
  // A short pause lets the renewal repeat by itself within the time that waitFor allows.
  usualPauses.first = 100;
  // Somebody has called off a switch of accounts, and the renewal with it.
  refreshToken.mockRejectedValueOnce(constants.CANCEL_ERROR);
  await enter('STALE');
  await waitFor(() => expect(refreshToken.mock.calls.length).toBeGreaterThan(1));
  // Pauses that begin from here on are far longer than waitFor waits, so they can't be mistaken
  // for the effect of pressing Retry. The value stays for the tests that follow.
  usualPauses.first = 60_000;
  const before = refreshToken.mock.calls.length;
  act(() => answerAlert(currentAlert()!, null));
  fireEvent.press(await screen.findByText('Retry'));
  await waitFor(() => expect(refreshToken.mock.calls.length).toBeGreaterThan(before));
});

const ago = (count: number, unit: 'minute' | 'day') => String(dayjs().subtract(count, unit).valueOf());

/**
 * The key ends in the tenant and user of the authenticated session, 7 and u1; with other IDs there
 * the app would not find this time.
 */
const lastDownload = (at: string) => keyValueStore.set('lastSyncTime_7-u1', at);

/**
 * The arguments of a refreshData call for data that are already here: no completion, and true. A
 * first download passes a function and false instead.
 */
const changes = [null, true];

test.each([
  ['nothing is here yet', false, '', [[expect.any(Function), false]]],
  ['the usual', true, ago(10, 'day'), [changes]],
  ['after months, or by a clock that is months ahead', true, ago(70, 'day'), [changes]],
  ['data are here, but nobody knows since when', true, '', [changes]],
])('what is downloaded at the start: %s', async (_name, isHere, last, downloads) => {
  await lastDownload(last);
  hasData.mockResolvedValue(isHere);
  // Offline first: expired data must stay as long as nothing can replace them. The download is
  // expected only after the same session is entered with a connection.
  await enter('AUTHENTICATED', false);
  expect(removeAllExpiredData).not.toHaveBeenCalled();
  await enter('AUTHENTICATED');
  await waitFor(() => expect(refreshData.mock.calls).toEqual(downloads));
});

test("no manual and nobody's data go for their age by a clock that runs ahead", async () => {
  const clearCachedFiles = jest.spyOn(KorvaneNative, 'clearCachedFiles').mockResolvedValue();
  const removeUnusedDatabases = jest.spyOn(Database, 'removeUnusedDatabases').mockResolvedValue();
  const tokenOf = (day: number) => toDeviceTime({ '.issued': time(day) } as TokenResponse);
  // A token that the server issued 70 days ago by the device's clock makes that clock count as 70
  // days ahead. tokenOf(0) further down sets it right, and the clearing may go on.
  tokenOf(-70);
  await enter('AUTHENTICATED');
  await waitFor(() => expect(removeAllExpiredData).toHaveBeenCalled());
  // Going offline and back makes the app go through its start again with the corrected clock.
  await enter('AUTHENTICATED', false);
  expect([clearCachedFiles, removeUnusedDatabases].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
  tokenOf(0);
  await enter('AUTHENTICATED');
  await waitFor(() => expect(removeUnusedDatabases).toHaveBeenCalled());
  expect(clearCachedFiles).toHaveBeenCalled();
});

test('the first download covers the lit app until it has settled, also while the agent is not at work', async () => {
  hasData.mockResolvedValue(false);
  // Resolves without calling the completion, so the download counts as not settled and the cover
  // stays.
  refreshData.mockResolvedValueOnce();
  await enter('AUTHENTICATED');
  void showAlert({ title: 'Try again?', buttons: [], dismissable: true });
  const cover = { name: translator('components.syncing_ui_modal.help') };
  await screen.findByRole('button', cover);
  // A question may stay open all night.
  expect(mockPhone.isLit).toBe(false);
  // Closes the alerts one by one, as another may come up behind the one just answered.
  while (currentAlert()) act(() => answerAlert(currentAlert()!, null));
  expect(mockPhone.isLit).toBe(true);
  // Calls the completion that the app handed to refreshData, which is what ends the first
  // download.
  act(() => refreshData.mock.calls[0]![0]!({ ok: true, failed: [] }));
  expect(screen.queryByRole('button', cover)).not.toBeOnTheScreen();
  expect(mockPhone.isLit).toBe(false);
});

test('data that could not be opened at first are downloaded once they can', async () => {
  hasData.mockResolvedValue(false);
  // While the database can't be opened, hasData gives false too; a download must not start on that
  // answer alone.
  act(() => Database.openingFailureSubject.next(new Error('full')));
  await enter('AUTHENTICATED');
  expect(refreshData).not.toHaveBeenCalled();
  await act(async () => Database.openingFailureSubject.next(null));
  await waitFor(() => expect(refreshData).toHaveBeenCalledTimes(1));
});

test('changes that the server does not take hold up no download', async () => {
  await lastDownload(ago(1, 'day'));
  // Three changes are due and remain so, yet the download has to start with its usual arguments.
  getPendingCounts.mockResolvedValue({ total: 3, waiting: 3, due: 3 });
  act(() => store.dispatch(setIsPendingPost(true)));
  await enter('AUTHENTICATED');
  await waitFor(() => expect(refreshData.mock.calls).toEqual([changes]));
});

// The limit lies between 14 and 16 minutes. Coming back twice must still give one download at
// most, so the second return finds the first one already counted.
test.each([
  [14, []],
  [16, [[null, true, true]]],
])('back in the app %i minutes after the last download, and once more', async (count, downloads) => {
  await lastDownload(ago(count, 'minute'));
  // Entered offline so that the download at the start does not mix with the calls counted here.
  await enter('AUTHENTICATED', false);
  await handleAppStateChange('active');
  await handleAppStateChange('active');
  expect(refreshData.mock.calls).toEqual(downloads);
});
