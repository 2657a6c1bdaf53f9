/*
 * Calls the functions of `timerPickerRows` with small rule and selection objects and checks the
 * rows and selections they return, with no rendering or database. A table of cases covers the work
 * type rows; the later tests cover picks, the summary, the submission rows and the supporting
 * assets. The cases share one set of fixtures, which no test changes.
 */
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import type { TimerFieldRules } from '@/app/constants/timerConfiguration';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import {
  getSelectedWork,
  getSubmissionRows,
  getSupportingAssetRow,
  getWorkTypeRows,
  selectionsAfterPick,
} from './timerPickerRows';

const { WORK_ORDERS, TASKS, JOBS, ASSIGNMENTS, ASSETS } = WORK_TYPES;
const visible = { visible: true };
/**
 * One shared array stands for any selection, so a test can tell by identity whether a kind kept
 * its value. The rows depend on whether a list is empty, not on what is in it.
 */
const some = [{}] as never;
const allKinds = Object.fromEntries(Object.values(WORK_TYPES).map((kind) => [kind, visible]));
const allSelected = Object.fromEntries(Object.values(WORK_TYPES).map((kind) => [kind, some]));

// With tasks alone visible and no `taskID`, the work order row is offered because a task needs
// one, and the task row stays off until a work order is selected. Once `taskID` is settled, that
// reason is gone and an unselected work order has no row.
test.each<[string, TimerFieldRules, TimerSelections, object, string[]]>([
  [
    'all kinds, nothing selected',
    allKinds,
    {},
    {},
    [WORK_ORDERS, `${TASKS} off`, JOBS, `${ASSIGNMENTS} off`, ASSETS],
  ],
  ['all kinds selected', allKinds, allSelected, {}, [WORK_ORDERS, TASKS, JOBS, ASSIGNMENTS, ASSETS]],
  ['tasks alone need their work order', { [TASKS]: visible }, {}, {}, [WORK_ORDERS, `${TASKS} off`]],
  ['line items alone need their job', { [ASSIGNMENTS]: visible }, {}, {}, [JOBS, `${ASSIGNMENTS} off`]],
  ['a task that is settled', { [TASKS]: visible }, { [TASKS]: some }, { taskID: 't' }, [`${TASKS} off`]],
  [
    'a line item that is settled',
    allKinds,
    allSelected,
    { assignmentID: 'a' },
    [WORK_ORDERS, TASKS, `${JOBS} off`, `${ASSIGNMENTS} off`, ASSETS],
  ],
  [
    'hidden kinds that are selected',
    {},
    allSelected,
    {},
    [WORK_ORDERS, `${TASKS} off`, `${JOBS} off`, `${ASSIGNMENTS} off`, `${ASSETS} off`],
  ],
])('%s', (_, rules, selections, settled, expected) => {
  const rows = getWorkTypeRows(rules, selections, settled);
  // A disabled row reads as its kind plus " off", so one list of strings checks presence, order
  // and state together.
  expect(rows.map(({ kind, isDisabled }) => (isDisabled ? `${kind} off` : kind))).toEqual(expected);
});

test('a new work order or job clears what belonged to the old one', () => {
  const selections = { ...allSelected, ...selectionsAfterPick(WORK_ORDERS, some) };
  // Compares by identity: the picked work orders are `some` again, and the tasks are a new empty
  // array.
  expect(Object.keys(allSelected).filter((kind) => selections[kind as never] !== some)).toEqual([TASKS]);
  expect(selectionsAfterPick(JOBS, some)).toEqual({ [JOBS]: some, [ASSIGNMENTS]: [] });
  expect(selectionsAfterPick(ASSETS, some)).toEqual({ [ASSETS]: some });
});

test('a summary has a row for each asset', () => {
  const assets = [{ assetID: 'a' }, { assetID: 'b' }] as never;
  // The rows follow the order of `WORK_TYPES`, not that of the selections, and the empty task list
  // yields none.
  expect(getSelectedWork({ [ASSETS]: assets, [JOBS]: some, [TASKS]: [] }).map(({ kind }) => kind)).toEqual([
    JOBS,
    ASSETS,
    ASSETS,
  ]);
});

test('submission information and supporting assets show as the company wants, or when there are any', () => {
  // Without a rule a row is missing, even if something is selected or the note is required.
  expect(getSubmissionRows({}, { costCodes: some }, [{}], true)).toEqual({});
  const rules = {
    note: { visible: true, minimumCharacterLimit: '10' },
    timerTags: {},
    costCodes: { required: true },
  };
  // Neither tags nor cost codes are visible by rule; they show because there are some. The note is
  // required through the last argument alone.
  expect(getSubmissionRows(rules, { costCodes: some }, [{}], true)).toEqual({
    note: { isRequired: true, minimumLength: 10 },
    tags: { isDisabled: false, isRequired: false, isMultiSelect: true },
    costCodes: { isDisabled: false, isRequired: true, isMultiSelect: false },
  });
  expect(getSupportingAssetRow({}, {})).toBeNull();
  // Selected assets that the company hides stay in view but can't be changed.
  expect(getSupportingAssetRow({}, { [ASSETS]: some })).toMatchObject({ isDisabled: true });
  expect(getSupportingAssetRow({ [ASSETS]: { ...visible, allowMultiples: true } }, {})).toMatchObject({
    isDisabled: false,
    isMultiSelect: true,
  });
});
