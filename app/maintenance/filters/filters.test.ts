import { keyValueStore } from '../../../platform/keyValueStore';
import { CompletedDateValue, DueAtHrsValue, DueDateValue } from '../../constants/filterValues';
import { FrequencyIDs } from '../../constants/seededIDs';
import { AsyncStorageKeys as keys } from '../../constants/storageKeys';
import { store } from '../../store/store';
import type { DateRangeChoice } from '../../store/workOrderFilters';
import { getWorkOrderFiltersInitialState } from '../../store/workOrderFiltersReducer';
import { translator } from '../../strings/translator';
import { countedFromToday, getCompletedDateFilter, getDueDateFilter } from './dateWindows';
import { updateWOFilterGlobalState } from './updateWOFilterGlobalState';
import { getWOFilterLabels } from './WOTaskListFilterLabelsComponent';

const on = (day: string) => jest.useFakeTimers({ now: new Date(`${day}T23:30:00`) });
afterEach(() => jest.useRealTimers());

test.each([
  ['2027-01-31', DueDateValue.ONE_MONTH, '2027-02-28'],
  ['2028-01-31', DueDateValue.ONE_MONTH, '2028-02-29'],
  ['2027-12-30', DueDateValue.SEVEN_DAYS, '2028-01-06'],
  ['2027-03-27', DueDateValue.CUSTOM, '2027-03-28'],
])('on %s, the window of %s ends on %s', (today, value, end) => {
  on(today);
  expect(getDueDateFilter(value)).toEqual({ value, start: today, end });
});

test.each([
  ['2027-03-31', CompletedDateValue.ONE_MONTH, '2027-02-28'],
  ['2027-01-03', CompletedDateValue.FOURTEEN_DAYS, '2026-12-20'],
])('on %s, the completed window of %s starts on %s', (today, value, start) => {
  on(today);
  expect(getCompletedDateFilter(value)).toEqual({ value, start, end: today });
});

test('a list that is read on a later day counts from that day; chosen days stay', () => {
  on('2027-05-09');
  const dueDate = getDueDateFilter(DueDateValue.TODAY);
  const completedOnDate = getCompletedDateFilter(CompletedDateValue.CUSTOM);
  on('2027-05-10');
  expect(countedFromToday({ dueDate, completedOnDate })).toEqual({
    dueDate: getDay('2027-05-10'),
    completedOnDate,
  });
});

describe('at the start of the app', () => {
  const today = '2027-05-10';
  const restored = async (stored: Record<string, unknown>) => {
    on(today);
    for (const [key, value] of Object.entries(stored)) {
      await keyValueStore.set(key, typeof value === 'string' ? value : JSON.stringify(value));
    }
    await updateWOFilterGlobalState(store.dispatch, translator);
    return store.getState();
  };
  const past = { start: '2027-05-01', end: '2027-05-08' };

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
    ['chosen days stay', { ...past, value: DueDateValue.CUSTOM }, { ...past, value: DueDateValue.CUSTOM }],
    ['an unknown choice is today', { ...past, value: '?' }, getDay(today)],
    ['unreadable text is today', '{"value', getDay(today)],
  ])('%s', async (_, stored, expected) => {
    const { workOrderFiltersReducer } = await restored({ [keys.WO_DUE_DATE_FILTER]: stored });
    expect(workOrderFiltersReducer.dueDate).toEqual(expected);
  });

  test('a switch that was off stays off, and a threshold keeps its number', async () => {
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
});

function getDay(day: string): DateRangeChoice {
  return { value: DueDateValue.TODAY, start: day, end: day };
}

const custom = (start: string, end: string) => ({ dueDate: { value: DueDateValue.CUSTOM, start, end } });
const picked = (count: number) => Array.from({ length: count }, (_, id) => ({ id: String(id) }));

test.each([
  ['a day board', {}, undefined, ['Due: Today']],
  ['days of one year', custom('2026-03-02', '2026-03-09'), undefined, ['Due: Mar 02 - Mar 09']],
  ['days of two years', custom('2026-12-28', '2027-01-04'), undefined, ['Due: Dec 28, 2026 - Jan 4, 2027']],
  ['a board by hours', {}, FrequencyIDs.FrequencyHours, ['50 hours']],
  ['completed work by distance', { completed: true }, FrequencyIDs.FrequencyMilesKm, ['Completed: Today']],
  [
    'lists, counted together where they are picked together',
    {
      dueDate: null,
      assets: ['a', 'b'],
      assetSections: ['s'],
      role: picked(1),
      assignees: picked(2),
      source: picked(2),
      integrationType: picked(3),
    },
    undefined,
    ['Assets: 3', 'Roles: 1', 'Assignees: 2', 'Source: 5'],
  ],
])('the chips over %s', (_, filters, frequencyID, expected) => {
  const labels = getWOFilterLabels({ ...getWorkOrderFiltersInitialState(), ...filters }, frequencyID);
  expect(labels.map(({ value }) => value)).toEqual(expected);
});
