/*
 * Checks the texts of the chips for a range of filter states. Each case lays a few fields over the
 * initial state, so what it leaves out keeps its default, such as a due window of today. The whole
 * array is compared, so a chip too many or in another place fails as well.
 */
import { DueDateValue } from '@/app/constants/filterValues';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { getWorkOrderFiltersInitialState } from '@/app/store/workOrderFiltersReducer';
import { getWOFilterLabels } from './WOTaskListFilterLabelsComponent';

const custom = (start: string, end: string) => ({ dueDate: { value: DueDateValue.CUSTOM, start, end } });
/**
 * The ids run from '0'. As a string that is truthy, so the first role still counts as one with an
 * id.
 */
const picked = (count: number) => Array.from({ length: count }, (_, id) => ({ id: String(id) }));

// Each row holds the name, the changed fields, the board's frequency and the expected chips. The
// single day reads "until" only because the initial state includes overdue work.
test.each([
  ['a day board', {}, undefined, ['Due: Today']],
  ['days of one year', custom('2026-03-02', '2026-03-09'), undefined, ['Due: Mar 02 - Mar 09']],
  ['a single day, with all before it', custom('2026-03-02', '2026-03-02'), undefined, ['Due: until Mar 02']],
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
