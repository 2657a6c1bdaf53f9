/*
 * Checks how tasks are read for views, lists, the picker, completion and parts checkout. Each test
 * starts with a new database, which is closed and then deleted afterwards, so no rows pass from
 * one test to the next. The tests seed linked tables through `store`, call reads of `Tasks` and
 * compare the outcome, often as task IDs joined into one string, which proves membership and order
 * at once. The last test skips the tables and feeds handmade rows to the conversion into views.
 */
import { DueDateValue } from '@/app/constants/filterValues';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import type { TaskFilter } from './taskListQuery';

const { Tasks } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'taskViews.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'taskViews.db' });
});

/**
 * Keys are table names. The tables are written one after another, in the order in which the test
 * names them.
 */
const store = async (rows: Record<string, object[]>) => {
  for (const [tableName, entities] of Object.entries(rows)) {
    await databaseService.mergeEntities({ tableName, entities });
  }
};
/**
 * An ISO time in UTC, counted back from now, because tests that depend on age would change their
 * outcome with fixed dates. `ago(29 * DAY)` is 696 hours back.
 */
const ago = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
const DAY = 24;

// Beside the rows that must show stand some that must not: a deleted location, an inactive
// product, a deleted usage and a submission of the same form for another task. Quotes, a line
// break and letters beyond ASCII check that texts survive the way into the view.
test('a view carries all that the task refers to', async () => {
  await store({
    Asset: [
      { assetID: 'a', unitID: '7', description: 'Crane "B"', assetGroupIDs: ['g2', 'g1'], locationID: 'l' },
    ],
    AssetGroups: [
      { assetGroupID: 'g1', description: 'Cranes' },
      { assetGroupID: 'g2', description: 'Rented' },
    ],
    Location: [{ locationID: 'l', name: 'Gone', isDeleted: 1 }],
    Components: [{ componentID: 'c', description: 'Winch', assetSectionID: 's', applicationTypeID: 'at' }],
    ApplicationTypes: [{ applicationTypeID: 'at', name: 'Gear', description: 'Öl\nFett' }],
    AssetSections: [{ assetSectionID: 's', name: 'Boom', number: 3 }],
    WorkOrders: [{ workOrderID: 'w', name: 'Service', boardID: 'b2' }],
    Boards: [{ boardID: 'b', name: 'Shop', isWorkedDurationMinutes: 1 }],
    BoardColumns: [{ boardColumnID: 'bc', boardID: 'b', boardStatusID: 'bs', name: 'Doing' }],
    BoardStatuses: [{ boardStatusID: 'bs', name: 'In progress' }],
    Products: [
      { productID: 'p1', name: 'Grease', productTypeID: 'pt' },
      { productID: 'p2', name: 'Inactive', active: 0 },
      { productID: 'p3', name: 'Unplanned' },
    ],
    ProductTypes: [{ productTypeID: 'pt', name: 'Lubricant' }],
    ProductUsage: [
      { taskProductID: '1', taskID: 't', productID: 'p1' },
      { taskProductID: '2', taskID: 't', productID: 'p1' },
      { taskProductID: '3', taskID: 't', productID: 'p2' },
      { taskProductID: '4', taskID: 't', productID: 'p3', deleted: 1 },
    ],
    TaskTags: [
      { tagID: '1', taskID: 't', tagName: "Winter's" },
      { tagID: '2', taskID: 't', tagName: 'Hot' },
    ],
    FormTemplate: [
      { formTemplateID: 'f1', name: 'Check' },
      { formTemplateID: 'f2', name: 'Extra' },
    ],
    FormSubmission: [
      { formSubmissionID: 'fs1', formTemplateID: 'f1', taskID: 't', isSubmitted: 1, createdByUserID: 'u' },
      { formSubmissionID: 'fs2', formTemplateID: 'f1', taskID: 'other' },
    ],
    User: [{ userID: 'u', firstName: 'Zoë' }],
    Tasks: [
      {
        taskID: 't',
        description: '100% "clean"',
        assetID: 'a',
        componentID: 'c',
        workOrderID: 'w',
        boardID: 'b',
        boardColumnID: 'bc',
        estimatedTaskDurationMinutes: 90,
        requiredFormTemplateIDs: ['f1'],
        optionalFormTemplateIDs: ['f1', 'f2'],
      },
      { taskID: 'bare' },
    ],
  });

  const view = await Tasks.getTaskView('t');
  // `toMatchObject` ignores properties that aren't named here, but an array must have exactly the
  // listed length, so `products` proves that p1, planned twice, shows once. The board ID is the
  // work order's, b2, while `isWorkedDurationMinutes` comes from the task's own board b. The task
  // names no section: Boom is reached through its component. The asset lists g2 before g1, yet the
  // description shown is that of g1.
  expect(view).toMatchObject({
    workOrderName: 'Service',
    workOrderOrTaskBoardID: 'b2',
    isWorkedDurationMinutes: 1,
    status: 'Doing',
    boardStatus: 'In progress',
    timeRemaining: 90,
    products: [{ id: 'p1', name: 'Grease', number: null, productTypeName: 'Lubricant' }],
    tags: [{ name: "Winter's" }, { name: 'Hot' }],
    requiredForms: [
      { formTemplateID: 'f1', name: 'Check', isSubmitted: 1, formSubmissionID: 'fs1', firstName: 'Zoë' },
    ],
    optionalForms: [
      { formTemplateID: 'f1' },
      { formTemplateID: 'f2', isSubmitted: 0, formSubmissionID: null },
    ],
    taskDetails: {
      desc: '100% "clean"',
      estimatedDurationHours: '90',
      asset: { id: 'a', unitID: '7', name: 'Crane "B"', assetGroupDescription: 'Cranes' },
      assetLocation: { name: null },
      assetSection: { id: 's', name: 'Boom', number: '3' },
      component: { id: 'c', name: 'Winch', componentTypeDescription: 'Öl\nFett' },
    },
  });

  // A task that refers to nothing still gives a full view: its lists are empty rather than null,
  // and `asset`, `component` and `boards` exist with null fields.
  const empty = { products: [], tags: [], requiredForms: [], optionalForms: [] };
  expect(await Tasks.getSelectionListItemsByIDs(['bare'])).toMatchObject([
    { ...empty, taskDetails: { asset: { id: null }, component: { id: null }, boards: { name: null } } },
  ]);
  expect(await Tasks.getSelectionListItemsByIDs([])).toEqual([]);
  expect(await Tasks.getTaskView('nobody')).toBeNull();
  expect(await Tasks.getTaskView('')).toBeNull();
});

// All these tasks belong to the work order, the deleted one too, so it is the `deleted` flag alone
// that keeps that one out of the results.
test('the list of a work order has all that its row counts, however long ago it was completed, and goes by its filters', async () => {
  await store({
    Asset: [
      { assetID: 'a1', assetGroupIDs: ['g1', 'g2'] },
      { assetID: 'a2', assetGroupIDs: ['g2'] },
    ],
    AssetGroups: [
      { assetGroupID: 'g1', description: 'A' },
      { assetGroupID: 'g2', description: 'B' },
    ],
    TaskTags: [
      { tagID: 'hot', taskID: 'first', tagName: 'Hot' },
      { tagID: 'cold', taskID: 'first', tagName: 'Cold' },
    ],
    Components: [{ componentID: 'of s1', assetSectionID: 's1' }],
    Tasks: [
      {
        taskID: 'later',
        workOrderSequence: 1,
        dueOn: '2024-03-02T00:00:00-05:00',
        assetID: 'a2',
        taskSource: 'Form',
      },
      {
        taskID: 'sooner',
        workOrderSequence: 1,
        dueOn: '2024-03-02T01:00:00+05:00',
        componentID: 'of s1',
        taskSource: 'PM Manager',
      },
      {
        taskID: 'first',
        directlyResponsibleIndividualIDs: ['e1', 'e2'],
        assetID: 'a1',
        completedOn: ago(29 * DAY),
      },
      {
        taskID: 'section',
        workOrderSequence: 9,
        assetID: 'a1',
        assetSectionID: 's1',
        componentID: 'moved',
        taskSource: 'User',
        integrationTypeID: 'i',
      },
      { taskID: 'old', completedOn: ago(31 * DAY) },
      { taskID: 'deleted', deleted: 1 },
    ].map((task) => ({ ...task, workOrderID: 'w' })),
  });
  // The cast lets a test name just the filters it is about. A key that is left out doesn't narrow
  // the list.
  const list = async (filter?: object) => {
    const views = await Tasks.getTaskViewsByWorkOrder('w', filter as TaskFilter);
    return views.map((view) => view.taskID).join(' ');
  };
  // Tasks without a sequence come first, then 1, 1 and 9. The tie is settled by the instant at
  // which they are due, not by the text: `sooner` is due at 20:00 UTC on March 1 and `later` at
  // 05:00 UTC on March 2, though their texts sort the other way round.
  expect(await list()).toBe('first old sooner later section');
  // An empty choice means no filter, not a filter that nothing passes.
  expect(await list({ assignees: [], tags: [], assets: [], assetSections: [] })).toBe(
    'first old sooner later section',
  );
  // One matching person is enough: e2 is responsible for `first`, and e3 for none.
  expect(await list({ assignees: [{ id: 'e2' }, { id: 'e3' }] })).toBe('first');
  expect(await list({ assets: ['a1'] })).toBe('first section');
  // A section counts whether the task names it itself, as `section` does, or its component lies in
  // it, as with `sooner`.
  expect(await list({ assetSections: ['s1'] })).toBe('sooner section');
  // Assets and sections widen each other: `first` passes by its asset alone and `sooner` by its
  // section alone. Were both required, just `section` would be left.
  expect(await list({ assets: ['a1'], assetSections: ['s1'] })).toBe('first sooner section');
  expect(await list({ source: [{ id: 'Form' }] })).toBe('later');
  // What was made on a phone names no source.
  expect(await list({ source: [{ id: 'User' }] })).toBe('first old section');
  // Source and integration type are also alternatives: `later` passes by the first and `section`
  // by the second.
  expect(await list({ source: [{ id: 'Form' }], integrationType: [{ id: 'i' }] })).toBe('later section');

  // The tag filter also narrows the tags within the view: `first` carries Hot as well, but only
  // the chosen Cold is shown.
  const [tagged] = await Tasks.getTaskViewsByWorkOrder('w', { tags: [{ id: 'cold' }] } as TaskFilter);
  expect(tagged).toMatchObject({ taskID: 'first', tags: [{ name: 'Cold' }] });
  // The view names the group that was filtered for. Asset a1 of `first` and `section` is in group
  // A too, yet all three rows say B.
  const grouped = await Tasks.getTaskViewsByWorkOrder('w', { assetGroups: [{ id: 'g2' }] } as TaskFilter);
  expect(grouped.map((view) => view.taskDetails.asset.assetGroupDescription)).toEqual(['B', 'B', 'B']);
  // A task completed 31 days ago is out of reach for `getTaskView`, while `getKnownTaskView` still
  // finds it.
  expect(await Tasks.getTaskView('old')).toBeNull();
  expect(await Tasks.getKnownTaskView('old')).toMatchObject({ taskID: 'old' });
});

test('the picker offers the selected tasks first, and a hundred in all', async () => {
  // Padding to three digits makes the order of the IDs as text the same as that of their numbers.
  const id = (index: number) => `t${String(index).padStart(3, '0')}`;
  await store({
    Asset: [{ assetID: 'a', unitID: 'C-7', description: 'Crane' }],
    Tasks: Array.from({ length: 130 }, (_, index) => ({
      taskID: id(index),
      taskExternalMessagingID: 20_000 + index,
      assetID: index < 3 ? 'a' : null,
      description: index % 2 ? 'Grease the Pump' : 'Wipe the pump',
      workOrderID: index < 3 ? 'w' : 'x',
    })),
  });
  const pick = async (request: object) =>
    (await Tasks.getSelectionListItems(request)).map((view) => view.taskID);

  // The selected tasks lead in the list's own order, not in that of the request, and count towards
  // the hundred. The other 98 run from 0 to 98 without 5, which is already at the top. Without
  // being selected, 128 would not be reached.
  const picked = await pick({ selectedIDs: [id(128), id(5)] });
  expect(picked).toHaveLength(100);
  expect(picked.slice(0, 4)).toEqual([id(5), id(128), id(0), id(1)]);
  expect(picked.at(-1)).toBe(id(98));
  // Each word must occur, in any order and case. Being selected doesn't exempt a task from the
  // other conditions: 4 belongs to work order x and lacks "grease", so it stays out.
  expect(await pick({ searchString: ' PUMP grease ', selectedIDs: [id(4)], workOrderID: 'w' })).toEqual([
    id(1),
  ]);
  // A search of blanks is no search, so all three tasks of the work order remain.
  expect(await pick({ searchString: '  ', workOrderID: 'w' })).toHaveLength(3);
  // Its rows show the asset and the number.
  expect(await pick({ searchString: 'c-7 crane 20001' })).toEqual([id(1)]);
});

test('the list of an asset goes by the day on which tasks are due', async () => {
  // The last digit of each day serves as the ID of the task due on it.
  const days = ['2024-03-01', '2024-03-05', '2024-03-09'];
  await store({
    Tasks: [
      ...days.map((dueOn) => ({ taskID: dueOn.slice(-1), assetID: 'a', dueOn })),
      { taskID: 'done', assetID: 'a', dueOn: days[1], completedOn: ago(90 * DAY) },
      { taskID: 'undated', assetID: 'a' },
    ],
  });
  const list = async (filter?: object) => {
    const views = await Tasks.getTaskViewsByAsset('a', filter as TaskFilter);
    return views.map((view) => view.taskID).join(' ');
  };
  // The window's days are given outright, so the expected lists don't depend on the day the test
  // runs. Completed work is left out, which keeps `done` from showing beside 5.
  const due = (value: string, showOverDue: boolean, start = days[1], end = days[1]) =>
    list({ dueDate: { value, start, end }, showOverDue, showComplete: false });

  // Undated work leads. Completed work keeps its place by due day, even 90 days after completion.
  expect(await list()).toBe('undated 1 5 done 9');
  expect(await list({ showComplete: false })).toBe('undated 1 5 9');
  // Once a window is set, undated tasks no longer pass. Showing overdue work drops the lower
  // bound, which adds 1, but the end still holds.
  expect(await due(DueDateValue.TODAY, false)).toBe('5');
  expect(await due(DueDateValue.TODAY, true)).toBe('1 5');
  expect(await due(DueDateValue.SEVEN_DAYS, false, '2024-03-05', '2024-03-12')).toBe('5 9');
  expect(await due(DueDateValue.SEVEN_DAYS, true, '2024-03-05', '2024-03-08')).toBe('1 5');
  // Both ends of the window are included: 1 is due on its first day and 5 on its last.
  expect(await due(DueDateValue.CUSTOM, false, '2024-03-01', '2024-03-05')).toBe('1 5');
  expect(await due(DueDateValue.CUSTOM, true, '2024-03-05', '2024-03-06')).toBe('1 5');
});

test('completing tasks asks for forms and scans that are missing', async () => {
  // A scan counts when the same user made it recently enough: 7 hours ago will do, 9 hours ago
  // won't.
  const scan = { presentAtEntityTypeID: 150, createdByID: 'u', createdOn: ago(7) };
  await store({
    FormTemplate: [
      { formTemplateID: 'f1', name: 'Sent' },
      { formTemplateID: 'f2', name: 'Begun', title: 'A "title"' },
      { formTemplateID: 'f3', name: 'Missing' },
      { formTemplateID: 'withdrawn', name: 'Old', deleted: 1 },
    ],
    FormSubmission: [
      { formSubmissionID: 's1', formTemplateID: 'f1', taskID: 'sent', isSubmitted: 1 },
      {
        formSubmissionID: 's2',
        formTemplateID: 'f2',
        taskID: 'begun',
        isSubmitted: null,
        updatedByUserID: 'u',
      },
      { formSubmissionID: 's3', formTemplateID: 'f3', taskID: 'begun', isSubmitted: 1, deleted: 1 },
    ],
    User: [{ userID: 'u', firstName: 'Ann' }],
    PresenceAction: [
      { ...scan, presenceActionID: '1', presentAtEntityID: 'A1' },
      { ...scan, presenceActionID: '2', presentAtEntityID: 'a2', createdOn: ago(9) },
      { ...scan, presenceActionID: '3', presentAtEntityID: 'a2', createdByID: 'other' },
    ],
    Tasks: [
      { taskID: 'sent', assetID: 'a1', requiredFormTemplateIDs: ['f1', 'withdrawn'] },
      { taskID: 'begun', assetID: 'a2', requiredFormTemplateIDs: ['f2', 'f3'] },
      { taskID: 'plain' },
      { taskID: 'deleted', deleted: 1, requiredFormTemplateIDs: ['f2'] },
    ],
  });
  const ids = ['sent', 'begun', 'plain', 'deleted'];
  const details = await Tasks.getTasksCompletionDetails(ids, 'u');
  // Rows are keyed by task ID, so their order doesn't matter. `sent` lacks no form because a
  // withdrawn template isn't asked for, and its scan matches although A1 and a1 differ in case.
  // Both scans of a2 fail, one by age and one by user. `plain` lacks a scan even without an asset,
  // and the deleted task gives no row.
  const flags = details.map((row) => [row.taskID, [row.hasAsset, row.missingForm, row.missingScan]]);
  expect(Object.fromEntries(flags)).toEqual({ sent: [1, 0, 0], begun: [1, 1, 1], plain: [0, 0, 1] });
  // There is one row for each form still owed. A submission that was begun but not sent comes
  // along with the name of its user, while a deleted one counts as none, so f3 has a null ID.
  const forms = await Tasks.getUnsubmittedRequiredFormsForTasks(ids);
  expect(forms).toHaveLength(2);
  expect(forms).toMatchObject([
    {
      Task: { taskID: 'begun' },
      FormTemplate: { formTemplateID: 'f2', title: 'A "title"' },
      formSubmissionID: 's2',
      firstName: 'Ann',
    },
    {
      Task: { taskID: 'begun' },
      FormTemplate: { formTemplateID: 'f3' },
      formSubmissionID: null,
      userID: null,
    },
  ]);
});

test('parts taken from several places or planned twice count once each', async () => {
  // Each amount becomes a row of its own, and the index in the ID keeps rows for the same task and
  // product apart.
  const usage = (taskID: string, productID: string, ...amounts: number[]) =>
    amounts.map((totalVolumeUsed, index) => ({
      taskProductID: `${taskID}${productID}${index}`,
      taskID,
      productID,
      totalVolumeUsed,
    }));
  const taken = (associationID: string, productID: string, ...amounts: (number | null)[]) =>
    amounts.map((amount, index) => ({
      associatedProductID: `${associationID}${productID}${index}`,
      associationID,
      productID,
      taken: amount,
    }));
  await store({
    Tasks: [{ taskID: 't' }],
    Products: [
      { productID: 'enough', active: 0 },
      { productID: 'gone', deleted: 1 },
      ...['short', 'decimals', 'untouched', 'lies nowhere', 'partly back', 'all back'].map((productID) => ({
        productID,
      })),
    ],
    ProductUsage: [
      ...usage('t', 'enough', 5),
      ...usage('t', 'short', 2, 3),
      ...usage('t', 'decimals', 0.1, 0.2),
      ...usage('t', 'untouched', 1),
      ...usage('t', 'gone', 1),
      ...usage('t', 'lies nowhere', 1),
      ...usage('t', 'partly back', 2),
      ...usage('t', 'all back', 2),
    ],
    Stockroom: [{ stockroomID: 'depot' }],
    StockroomPart: ['enough', 'short', 'decimals', 'untouched', 'gone', 'partly back', 'all back'].map(
      (partID) => ({ stockroomPartID: partID, partID, stockroomID: 'depot' }),
    ),
    AssociatedProducts: [
      ...taken('t', 'enough', 2, 3, null),
      ...taken('t', 'short', 4),
      ...taken('t', 'decimals', 0.3),
      ...taken('other', 'untouched', 1),
      ...taken('t', 'partly back', 2).map((row) => ({ ...row, checkedIn: 1.5 })),
      ...taken('t', 'all back', 2).map((row) => ({ ...row, checkedIn: 2 })),
    ],
  });
  // Planned and taken amounts must be summed separately: `short` needs 2 + 3 = 5 and has 4, but
  // pairing its two planned rows with the taken one would count 8. For `decimals`, 0.1 + 0.2
  // slightly exceeds 0.3 in floating point and must still count as covered. Returning 1.5 of 2
  // asks for no new checkout, returning all 2 does. A part that lies in no stockroom can't be
  // asked for, and a deleted product gives no row.
  const needs = await Tasks.getTaskCheckout(['t']);
  expect(Object.fromEntries(needs.map((row) => [row.productID, row.requiresCheckout]))).toEqual({
    enough: 0,
    short: 1,
    decimals: 0,
    untouched: 1,
    'lies nowhere': 0,
    'partly back': 0,
    'all back': 1,
  });
  // Here a part without a stockroom is listed too, and the sum of 0.1 and 0.2 reads as 0.3.
  const planned = await Tasks.getTaskProductList(['t']);
  expect(planned.map((row) => `${row.id} ${row.totalVolumeUsed}`)).toEqual([
    'enough 5',
    'short 5',
    'decimals 0.3',
    'untouched 1',
    'lies nowhere 1',
    'partly back 2',
    'all back 2',
  ]);
});

test('a row that cannot be read costs that row alone', async () => {
  // SQLite names the columns of VALUES `column1` and `column2`. The first row's JSON is cut off,
  // so it is dropped without an error. The second holds two objects in a row, of which the first
  // is used, and its missing `requiredForms` becomes an empty list.
  const views = await Tasks.convertToTaskViews(
    sql`SELECT column1 AS taskID, column2 AS taskDetails, '[]' AS products, '[]' AS tags
      FROM (VALUES ('broken', '{"desc":'), ('two', '{"desc":"a"},{"desc":"b"}'))`,
  );
  expect(views).toMatchObject([{ taskID: 'two', taskDetails: { desc: 'a' }, requiredForms: [] }]);
});
