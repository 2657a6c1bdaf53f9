/*
 * Checks how stored work-order filters come back into the store for the person who is signed in:
 * windows of days, thresholds, switches and the filters of an asset. `restored` writes values
 * through StorageManager, runs updateWOFilterGlobalState and returns the resulting state. The
 * tests share one store, while the clock is set and Ann signed in anew before each. The last test
 * changes persons itself and writes to keyValueStore directly, for what the device held before.
 */
import { DueAtHrsValue, DueDateValue } from '@/app/constants/filterValues';
import { AsyncStorageKeys as keys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import type { DateRangeChoice } from '@/app/store/workOrderFilters';
import { translator } from '@/app/strings/translator';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { keyValueStore } from '@/platform/keyValueStore';
import { keepFilters } from './keepFilters';
import { updateWOFilterGlobalState } from './updateWOFilterGlobalState';

const today = '2027-05-10';
const onlyToday: DateRangeChoice = { value: DueDateValue.TODAY, start: today, end: today };
const enter = (userID: string) => currentSessionSubject.next({ userID, shardID: '1' } as Session);
beforeEach(() => {
  // At 23:30 a stored end of 2027-05-10 is past as a moment but not as a day, so chosen days that
  // end today stay only if whole days are compared.
  jest.useFakeTimers({ now: new Date(`${today}T23:30:00`) });
  enter('ann');
});
afterEach(() => jest.useRealTimers());

const restored = async (stored: Record<string, unknown>) => {
  for (const [key, value] of Object.entries(stored)) {
    // A string is stored untouched, which lets a row put in text that isn't JSON.
    await StorageManager.setUserItem(key, typeof value === 'string' ? value : JSON.stringify(value));
  }
  await updateWOFilterGlobalState(store.dispatch, translator);
  return store.getState();
};
const past = { start: '2027-05-01', end: '2027-05-08' };

// Each row has a name, what was stored, and the due date expected on 10 May. Seven days from then
// end on 17 May, whatever days were stored with the choice.
test.each<[string, unknown, DateRangeChoice]>([
  [
    'a relative window counts from today',
    { ...past, value: DueDateValue.SEVEN_DAYS },
    { value: DueDateValue.SEVEN_DAYS, start: today, end: '2027-05-17' },
  ],
  [
    'one that was stored by its name too',
    { ...past, value: 'Next 7 Days' },
    { value: DueDateValue.SEVEN_DAYS, start: today, end: '2027-05-17' },
  ],
  [
    'chosen days stay while one of them is to come',
    { ...past, end: today, value: DueDateValue.CUSTOM },
    { ...past, end: today, value: DueDateValue.CUSTOM },
  ],
  ['chosen days that have all passed are today', { ...past, value: DueDateValue.CUSTOM }, onlyToday],
  ['an unknown choice is today', { ...past, value: '?' }, onlyToday],
  ['unreadable text is today', '{"value', onlyToday],
])('%s', async (_, stored, expected) => {
  const { workOrderFiltersReducer } = await restored({ [keys.WO_DUE_DATE_FILTER]: stored });
  expect(workOrderFiltersReducer.dueDate).toEqual(expected);
});

test.each([keys.WO_DUE_HRS_FILTER, keys.WO_DUE_DATE_FILTER])(
  'an unknown choice stays stored in %s',
  async (key) => {
    // The store gets a default, but the stored text must survive: keepFilters runs only for a
    // recognised choice of a date window.
    await restored({ [key]: { value: 'unknown' } });
    expect(await StorageManager.getUserItem(key)).toBe('{"value":"unknown"}');
  },
);

test('a switch that was off stays off, and a threshold keeps its number', async () => {
  // The 501 comes back as it was stored, not looked up from the choice. 'leagues' is no known
  // choice, so its 3 gives way to the default of 250.
  const dueHrs = { value: DueAtHrsValue.FIVE_HUNDRED_HRS.display, filterValue: 501 };
  const state = await restored({
    [keys.WO_SHOW_OVER_DUE_FILTER]: false,
    [keys.WO_DUE_HRS_FILTER]: dueHrs,
    [keys.WO_DUE_MILES_KM_FILTER]: { value: 'leagues', filterValue: 3 },
    [keys.ASSET_WO_FILTER_STATE]: {
      showComplete: false,
      dueDate: { ...past, value: DueDateValue.SEVEN_DAYS },
      taskListFilters: { dueDate: { ...past, value: DueDateValue.SEVEN_DAYS }, showOverDue: false },
    },
  });
  const dueDate = { value: DueDateValue.SEVEN_DAYS, start: today, end: '2027-05-17' };
  // The fallback `?? true` replaces a missing value only, so a stored false gets past it.
  expect(state.workOrderFiltersReducer).toMatchObject({
    showOverDue: false,
    showOverDueHrs: true,
    dueHrs,
    dueMilesKm: { filterValue: 250 },
  });
  expect(state.assetWorkOrderFiltersReducer).toMatchObject({
    showComplete: false,
    dueDate,
    taskListFilters: { dueDate, showOverDue: false },
  });
});

test('what the device had for everybody is where each person begins, and then they go apart', async () => {
  const shown = async (userID: string) => {
    // The person must be signed in before the filters are read, since the owner is taken from the
    // session at the start.
    enter(userID);
    await updateWOFilterGlobalState(store.dispatch, translator);
    const { workOrderFiltersReducer, assetWorkOrderFiltersReducer } = store.getState();
    const { assignees, showComplete } = assetWorkOrderFiltersReducer;
    return [workOrderFiltersReducer.showOverDue, assignees.length, showComplete];
  };
  await keyValueStore.set(keys.WO_SHOW_OVER_DUE_FILTER, 'false');
  const ofAsset = { assignees: [{ id: 'x' }], showComplete: false };
  await keyValueStore.set(keys.ASSET_WO_FILTER_STATE, JSON.stringify(ofAsset));
  // Bob is on record as the owner of the device's asset filters, so his one assignee stays. For
  // Cleo they are foreign: the picks are emptied, but showComplete is kept.
  await keyValueStore.set(keys.ASSET_WO_FILTER_OWNER, '_1-bob');
  expect(await shown('bob')).toEqual([false, 1, false]);
  // Whom Bob has picked may be nobody in her tenant.
  expect(await shown('cleo')).toEqual([false, 0, false]);
  // Cleo was signed in last, so this is stored for her alone, and Bob still gets false.
  keepFilters({ showOverDue: true });
  expect(await shown('bob')).toEqual([false, 1, false]);
  expect(await shown('cleo')).toEqual([true, 0, false]);
});
