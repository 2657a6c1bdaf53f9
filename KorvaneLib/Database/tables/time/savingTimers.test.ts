/*
 * Saves timers through the real tables against a database that is made anew for each test, then
 * compares the stored rows, the links and the queue of changes that wait for the server. The
 * fixture is one rejected timer of the signed-in employee, which the cases edit by way of
 * selections, raw links or a whole editor view. Many cases read the original first, let a second
 * writer change the rows, and only then save, so that the merge is what gets tested. The last
 * group runs the requirement checks under different configurations. Table objects, configuration
 * and alerts outlive a test, so the cleanup after each one has to reset them.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { SUPPORTING_ASSET_CUSTOM_FIELD_ID, WORK_TYPES } from '@/app/constants/timerAssociations';
import { TimerConfigurationModalHelper, type TimerConfiguration } from '@/app/constants/timerConfiguration';
import { APPROVED, REJECTED, UNSUBMITTED } from '@/app/constants/timers';
import { setCurrentUser } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import type { EditedTimer, TimerChoices } from './editedTimer';
import type { TimerLink } from './TimerAssociationsTable';
import type { TimerSelections } from './timerSelections';

const { Timers, TimerAssociations, Assignments } = tables;
/**
 * Selections are keyed by these, while stored links carry a numeric entity type: a job picked
 * under JOBS is expected below as a link that starts with 1580, an asset as one with 150.
 */
const { WORK_ORDERS, TASKS, JOBS, ASSIGNMENTS, ASSETS } = WORK_TYPES;

/**
 * The helper sits on the shared Timers table and stays until the next call, whichever test made
 * it.
 */
const configure = (value: TimerConfiguration) =>
  Timers.setTimerConfigurationModalHelper(new TimerConfigurationModalHelper({ value }));
const clockin = { timeEntryOptions: { entryType: 'clockin' } };

/** What waits for the server: the tables of new rows, then the changes. */
async function sent(): Promise<string[]> {
  // New rows and changes come as two lists, so the result names all new rows first, even where a
  // change was made earlier. Only the changed columns are kept of a patch, and they are compared
  // as text, so their order counts too.
  const { posts, patches } = await databaseService.getPostables();
  return [
    ...posts.map((post) => String(post.entityType)),
    ...patches.map(
      (patch) => `${patch.entityType} ${JSON.stringify(JSON.parse(String(patch.changes)).patch.changes)}`,
    ),
  ];
}

/**
 * A custom field ID on a link is what tells a supporting asset from one that was worked on.
 */
const support = { customFieldID: SUPPORTING_ASSET_CUSTOM_FIELD_ID };
/**
 * The row ID follows from the entity, so saving the same link again meets the same row, while an
 * asset as work and as support gives two: "truck" and "truck support". As `more` is spread last, a
 * test can also set an ID of its own.
 */
const link = (entityTypeID: number, entityID: string, more: TimerLink = {}): TimerLink => ({
  timerAssociationID: `${entityID}${more.customFieldID ? ' support' : ''}`,
  ...{ timerID: 'timer', entityTypeID, entityID, ...more },
});
/**
 * Row IDs are left out, so a link counts as the same whichever row holds it. The sort is by text,
 * which puts "1580 bridge" before "320 dig".
 */
const asText = (links: readonly TimerLink[]) =>
  links.map((row) => `${row.entityTypeID} ${row.entityID}${row.customFieldID ? ' support' : ''}`).sort();
const linked = async () => asText(await TimerAssociations.getTimerAssociationsByTimerID('timer'));

beforeEach(async () => {
  // The signed-in employee is also the timer's, so an edit counts as made by its own person and
  // may take back hours that were handed in.
  store.dispatch(setCurrentUser({ userID: 'user', employeeID: 'ann' }));
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'savingTimers.db' });
  await tables.Client.saveEntityLocally({ clientID: 'client', name: 'Client' });
  await tables.Jobs.saveEntitiesLocally([
    { jobID: 'road', name: 'Road', clientID: 'client' },
    { jobID: 'bridge', name: 'Bridge', clientID: 'client' },
  ]);
  // One line item has no employee and the other one has, which decides whether saving a timer
  // fills that column in.
  await Assignments.saveEntitiesLocally([
    { assignmentID: 'dig', jobID: 'road' },
    { assignmentID: 'fill', jobID: 'road', employeeID: 'bo' },
  ]);
  await tables.Asset.saveEntitiesLocally([{ assetID: 'crane' }, { assetID: 'truck' }]);
  // It starts as rejected so that an edit shows in the status, which falls back to unsubmitted.
  // Saving locally keeps the fixture out of the queue that `sent` reads.
  await Timers.saveEntityLocally({ timerID: 'timer', employeeID: 'ann', status: REJECTED });
});
afterEach(async () => {
  // Without this the requirements of one test would apply to the next.
  configure({});
  // Answering one alert may bring up another, so this goes on until none is left. One that stayed
  // open would fail the checks that expect no alert.
  for (let alert = currentAlert(); alert; alert = currentAlert()) answerAlert(alert, null);
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'savingTimers.db' });
});

describe('links', () => {
  /** Stores the links, reads them as an editor does, and saves what the editor then has selected. */
  async function edit(
    stored: TimerLink[],
    change: (selections: TimerSelections, supporting: TimerSelections) => void,
  ) {
    // Adds to what is linked already. With an empty list an edit carries on from the result of the
    // one before it, which the tests with several edits rely on.
    await TimerAssociations.saveEntitiesLocally(stored);
    const rows = await TimerAssociations.getTimerAssociationsByTimerID('timer');
    // The defaults are needed because a timer without links gives an empty object, and `change`
    // has to have something to write to.
    const { workTypeAssociations = {}, customFieldTimerAssociations = {} } =
      await TimerAssociations.getTimerAssociationValues(rows);
    // Changes the selections in place. `rows` keeps the state before the edit and goes along as
    // the original, so the save can tell what was taken away.
    change(workTypeAssociations, customFieldTimerAssociations);
    // The stored row goes in without a `base`, so it counts as changed each time, even if the
    // selections are the same.
    await Timers.saveTimerAndAssociations(
      (await Timers.getEntity('timer'))!,
      {
        associationTypes: workTypeAssociations,
        customFieldTimerAssociationTypes: customFieldTimerAssociations,
        originalTimerAssociations: rows,
      },
      'user',
    );
  }

  test('an asset can move from the work to its support, and back out of one of them', async () => {
    await edit([link(150, 'crane'), link(150, 'truck'), link(150, 'truck', support)], (work, supporting) => {
      // Has to come before the next line, which leaves only the truck among the work: the first
      // item would then no longer be the crane.
      supporting[ASSETS] = [work[ASSETS]![0]!];
      work[ASSETS] = [work[ASSETS]![1]!];
    });
    expect(await linked()).toEqual(['150 crane support', '150 truck']);
  });

  test('what no editor shows stays linked, unless something takes its place', async () => {
    // None of these can come back from the selections: two are of kinds that the edits below never
    // select, and the asset has no row in the database.
    const hidden = [
      link(EntityTypeID.TIMER, 'planned'),
      link(EntityTypeID.EMPLOYEES, 'ann'),
      link(150, 'not on this device'),
    ];
    // Taking the line item away doesn't take the job along. The reverse does happen, as the next
    // test shows.
    await edit([...hidden, link(1580, 'old job'), link(320, 'dig')], (work) => {
      work[ASSIGNMENTS] = [];
    });
    expect(await linked()).toEqual([...asText(hidden), '1580 old job'].sort());
    await edit([], (work) => {
      work[JOBS] = [{ jobID: 'bridge' } as never];
      work[ASSETS] = [{ assetID: 'crane' } as never];
    });
    // The old job gives way because a timer has one job, whereas the unknown asset stays beside
    // the crane, as there may be several assets.
    expect(await linked()).toEqual([...asText(hidden), '1580 bridge', '150 crane'].sort());
  });

  test('with another job, or without one, go its line items, also those that nobody saw; a work order takes its tasks', async () => {
    const hidden = [link(320, "far customer's"), link(2410, 'far task')];
    // An edit that touches nothing must keep all four, though none of them has a row on this
    // device.
    await edit([link(1580, 'far job'), link(2720, 'far work order'), ...hidden], () => undefined);
    expect(await linked()).toHaveLength(4);
    await edit([], (work) => {
      work[JOBS] = [{ jobID: 'bridge' } as never];
      work[WORK_ORDERS] = [{ workOrderID: 'wo' } as never];
    });
    expect(await linked()).toEqual(['1580 bridge', '2720 wo']);
    // The line item goes with the job although nothing here says which job it belongs to. The work
    // order is independent of both and stays.
    await edit([link(320, 'came meanwhile')], (work) => {
      work[JOBS] = [];
    });
    expect(await linked()).toEqual(['2720 wo']);
  });

  test('a line item without an employee gets the one who worked on it', async () => {
    await edit([], (work) => {
      work[ASSIGNMENTS] = [{ assignmentID: 'dig' }];
    });
    await edit([], () => undefined);
    await edit([], (work) => {
      work[ASSIGNMENTS] = [{ assignmentID: 'fill' }];
    });
    // The first edit changes the status from rejected to 0, so the later ones have no timer column
    // left to send. Only "dig" gets an employee, since "fill" has one. Swapping the line items
    // changes the existing link instead of making a second one, hence a patch with only the
    // entity.
    expect(await sent()).toEqual([
      'TimerAssociations',
      'Timers {"status":0}',
      'Assignments {"employeeID":"ann","ignoreTimerOnCreate":true}',
      'Timers {}',
      'Timers {}',
      'TimerAssociations {"entityID":"fill"}',
    ]);
  });

  test('two phones that link an entry make the same row, which then names another job, or comes back', async () => {
    const pick = (...jobIDs: string[]) =>
      edit([], (work) => {
        // Called without an ID this selects an empty list, which removes the job.
        work[JOBS] = jobIDs.map((jobID) => ({ jobID }) as never);
      });
    const rows = () => DatabaseBase.getFilteredData<TimerLink>({ table: TimerAssociations });
    await pick('road');
    const [{ timerAssociationID }] = (await rows()) as [TimerLink];
    await pick('bridge');
    await pick();
    await pick('bridge');
    // Matching against an array also checks its length, so a second row would fail here. Through
    // road, bridge, none and bridge again it has to be one row with the ID of the first pick.
    expect(await rows()).toMatchObject([{ timerAssociationID, entityID: 'bridge', deleted: 0 }]);

    // The other phone knows nothing of it.
    await NativeDatabase.deleteEntitiesByQuery('TimerAssociations', sql`DELETE FROM TimerAssociations`);
    // With the table empty the old ID can't have been read from anywhere, so getting it again
    // shows that it is derived from the entry and not drawn at random.
    await pick('road');
    expect(await rows()).toMatchObject([{ timerAssociationID, entityID: 'road' }]);
  });

  test("what follows from a line item comes only where there is none, and isn't refused for it", async () => {
    const saveAfter = async (meanwhile: () => Promise<unknown>) => {
      // The original is read before `meanwhile` runs, so the save works from an outdated list. The
      // added job belongs to the line item, which itself stays unchanged.
      await TimerAssociations.saveEntityLocally(link(320, 'dig'));
      const original = await TimerAssociations.getTimerAssociationsByTimerID('timer');
      await meanwhile();
      await TimerAssociations.saveAllTimerAssociations({ timerID: 'timer' }, original, [
        ...original,
        link(1580, 'road'),
      ]);
      return linked();
    };
    const approve = () => Timers.saveEntityLocally({ timerID: 'timer', status: APPROVED });
    // An approved timer takes no new link, yet the save goes through without an error, because
    // nobody picked that job by hand.
    expect(await saveAfter(approve)).toEqual(['320 dig']);
    // Opens the timer again. Otherwise the next case would leave the job out because of the
    // approval and prove nothing about the link that came meanwhile.
    await Timers.saveEntityLocally({ timerID: 'timer', status: REJECTED });
    const move = () => TimerAssociations.saveEntityLocally(link(1580, 'bridge'));
    expect(await saveAfter(move)).toEqual(['1580 bridge', '320 dig']);
  });

  test('another job takes the place of the one that the former line item has brought meanwhile', async () => {
    // The links in `meanwhile` are stored but missing from the original, so the save has to find
    // the former job by itself.
    const saveAfter = async (original: TimerLink[], ...meanwhile: TimerLink[]) => {
      await TimerAssociations.saveEntitiesLocally([...original, ...meanwhile]);
      await TimerAssociations.saveAllTimerAssociations({ timerID: 'timer' }, original, [
        link(1580, 'bridge'),
      ]);
      return linked();
    };
    expect(await saveAfter([link(320, 'dig')], link(1580, 'road'))).toEqual(['1580 bridge']);
    await TimerAssociations.deleteTimerAssociation(link(1580, 'road'));
    // This line item has no row here, so its job can't be looked up; the picked job still takes
    // its place.
    expect(await saveAfter([link(320, 'not on this device')])).toEqual(['1580 bridge']);
  });

  test('hours that count for two line items keep both, and another job takes the place of each former one', async () => {
    const save = (original: TimerLink[], current: TimerLink[]) =>
      TimerAssociations.saveAllTimerAssociations({ timerID: 'timer' }, original, current);
    const both = [link(320, 'dig'), link(320, 'fill')];
    await save([], [...both, link(1580, 'road')]);
    expect(await linked()).toEqual(['1580 road', '320 dig', '320 fill']);
    // Leaves two job links on the timer, of which the save below knows only one. Both have to give
    // way to the new one.
    await TimerAssociations.saveEntityLocally(link(1580, 'made before'));
    await save([...both, link(1580, 'road')], [link(1580, 'bridge')]);
    expect(await linked()).toEqual(['1580 bridge']);
  });

  test('a task brings its work order, a line item its job', async () => {
    await tables.Boards.saveEntityLocally({ boardID: 'board' });
    await tables.WorkOrders.saveEntitiesLocally([{ workOrderID: 'wo', boardID: 'board', name: 'Service' }]);
    await tables.Tasks.saveEntityLocally({ taskID: 'oil', workOrderID: 'wo', description: 'Oil' });
    // Writes each kind as its key followed by the first property of each item, so the results
    // depend on the ID being the first property, and on the order of the kinds.
    const select = async (...request: Parameters<typeof TimerAssociations.prepopulateTimerAssociations>) => {
      const selections = await TimerAssociations.prepopulateTimerAssociations(...request);
      return Object.entries(selections).map(([key, items]) =>
        [key, ...items.map((item) => Object.values(item)[0])].join(' '),
      );
    };
    expect(await select({}, { taskID: 'oil', assignmentID: 'dig' })).toEqual([
      `${ASSIGNMENTS} dig`,
      `${JOBS} road`,
      `${TASKS} oil`,
      `${WORK_ORDERS} wo`,
    ]);
    const bridge = { jobID: 'bridge' } as never;
    // The line item is handed over directly, as it isn't stored yet. It names no job, so the one
    // selected before stays.
    expect(
      await select({ [JOBS]: [bridge] }, { assignmentID: 'new' }, { assignment: { assignmentID: 'new' } }),
    ).toEqual([`${ASSIGNMENTS} new`, `${JOBS} bridge`]);
    // A task that can't be found brings nothing, not even the work order that is named beside it.
    expect(await select(undefined, { taskID: 'unknown', workOrderID: 'wo' })).toEqual([]);
    expect(await select({ [ASSIGNMENTS]: [{ jobID: 'road' }] })).toContain(`${JOBS} road`);
    expect(await TimerAssociations.getTimerAssociationValues([])).toEqual({});
  });
});

test('a timer is saved with all that belongs to it, in order, or not at all', async () => {
  const field = {
    customFieldID: 'field',
    fieldValue: { ...(await tables.FieldValues.getNewRecord()), value: '5', edited: true },
  };
  const save = async () => {
    // Read before the planned start changes, so on the first call the editor holds an older row
    // than the database. The planned start must not be sent back with the edit.
    const base = (await Timers.getEntity('timer'))!;
    await Timers.changeEntity('timer', { plannedStart: 'later' });
    return Timers.saveTimerAndAssociations(
      { ...base, notes: 'new', base: { ...base, timeEntryTimerTags: [] } },
      {
        associationTypes: { [ASSIGNMENTS]: [{ assignmentID: 'made', jobID: 'road', pendingSave: true }] },
        timerTags: [{ timerTagID: 'travel' }],
        customFields: [field as never],
      },
      'user',
    );
  };
  // Custom fields are saved last, so by the time this throws the line item, the timer, its link
  // and its tag have been written, and all of that has to be undone.
  const failing = jest.spyOn(tables.FieldValues, 'augmenterFunction').mockImplementation(() => {
    throw new Error('disk full');
  });
  await expect(save()).rejects.toThrow('disk full');
  // The second call of `save` needs the real method again.
  failing.mockRestore();
  expect(await Assignments.getEntity('made')).toBeNull();
  expect(await linked()).toEqual([]);

  expect(await save()).toMatchObject({ status: UNSUBMITTED, notes: 'new' });
  // The change of the planned start is made outside the transaction, so it outlives the failed
  // save. The second call sets the same value, which adds nothing, so it is listed once. The new
  // line item comes without an employee and gets the timer's in a patch of its own.
  const first = [
    'Assignments',
    'TimerAssociations',
    'TimeEntryTimerTags',
    'FieldValues',
    'Timers {"plannedStart":"later"}',
    'Timers {"notes":"new","status":0}',
    'Assignments {"employeeID":"ann","ignoreTimerOnCreate":true}',
  ];
  expect(await sent()).toEqual(first);

  const { TimeEntryTimerTags } = tables;
  const travel = [{ timerTagID: 'travel' }];
  // Claims that there was no tag before, though the tag is stored by now. The queue has to stay as
  // it was, without a second row for the same tag.
  await TimeEntryTimerTags.saveTimeEntryTimerTagChanges('timer', [], travel);
  expect(await sent()).toEqual(first);
  await TimeEntryTimerTags.saveTimeEntryTimerTagChanges('timer', travel, [{ timerTagID: 'break' }]);
  const tags = await TimeEntryTimerTags.getTimeEntryTimerTagsByTimerID('timer');
  expect(tags.map((tag) => tag.timerTagID)).toEqual(['break']);
  // What was taken off before it left never was there.
  expect((await sent()).filter((record) => record.startsWith('TimeEntryTimerTags'))).toHaveLength(1);
});

test('planned times that stood in take no place of those that somebody has entered meanwhile', async () => {
  // Months count from 0, so this is 6 May, at 8, 12 and 16 o'clock local time.
  const [start, noon, end] = [8, 12, 16].map((hour) => serverTime(new Date(2024, 4, 6, hour)));
  const base = { timerID: 'timer', employeeID: 'ann', plannedStart: start, plannedEnd: end };
  // The base has no start, and the times given equal the planned ones, which is how the save
  // recognises times that merely stand in.
  const save = () =>
    Timers.saveTimerEmployeeAssociationView({
      ...base,
      base: { ...base, timeEntryTimerTags: [] },
      start,
      end,
      notes: 'Dug',
    });
  // Somebody has entered 8 to 12. The editor's 8 to 16 are only the planned times, so the note is
  // saved and the end stays at 12.
  await Timers.saveEntityLocally({ ...base, start, end: noon });
  await save();
  expect(await Timers.getEntity('timer')).toMatchObject({ start, end: noon, notes: 'Dug' });
  // Nothing is entered, and without clocking in planned times count as they are, so they aren't
  // written into the row either.
  await Timers.saveEntityLocally({ ...base, start: null, end: null });
  await save();
  expect(await Timers.getEntity('timer')).toMatchObject({ start: null, end: null, notes: 'Dug' });
  // Where people punch in, planned times don't count.
  configure(clockin);
  // Now nothing is entered and the plan wouldn't count by itself, so the same view writes 8 to 16
  // as real hours.
  await save();
  expect(await Timers.getEntity('timer')).toMatchObject({ start, end, notes: 'Dug' });
});

test('tags and links that the office has added meanwhile stay, and are not made twice', async () => {
  const { TimeEntryTimerTags } = tables;
  const tag = (timerTagID: string) => ({ timeEntryTimerTagID: timerTagID, timerTagID, timeEntryID: 'timer' });
  await TimeEntryTimerTags.saveEntityLocally(tag('travel'));
  await TimerAssociations.saveEntityLocally(link(150, 'truck'));
  const row = (await Timers.getEntity('timer'))!;
  const timeEntryTimerTags = [{ timerTagID: 'travel' }];
  // The editor's view ends here: it knows the tag "travel" and the truck, and nothing of what is
  // stored next.
  const original = await TimerAssociations.getTimerAssociationsByTimerID('timer');

  await TimeEntryTimerTags.saveEntitiesLocally([tag('overtime'), tag('break')]);
  await TimerAssociations.saveEntitiesLocally([link(150, 'crane'), link(1580, 'road')]);
  // The edit swaps "travel" for "break" and the truck for the crane, and picks a job. "break" and
  // the crane are there already, the latter under another row ID, so they must not double.
  // "overtime" was never seen and stays.
  await Timers.saveTimerEmployeeAssociationView({
    ...row,
    base: { ...row, timeEntryTimerTags },
    timeEntryTimerTags: [{ timerTagID: 'break' }],
    originalTimerAssociations: original,
    newTimerAssociations: [
      link(150, 'crane', { timerAssociationID: 'again' }),
      link(1580, 'bridge', { timerAssociationID: 'new' }),
    ],
  });
  const tags = await TimeEntryTimerTags.getTimeEntryTimerTagsByTimerID('timer');
  expect(tags.map(({ timerTagID }) => timerTagID).sort()).toEqual(['break', 'overtime']);
  // A timer has one job.
  expect(await linked()).toEqual(['1580 bridge', '150 crane'].sort());
});

describe('checks', () => {
  const required = { visible: true, required: true };
  // A requirement on something that isn't shown can't be met by anyone, so it must not block the
  // timer.
  const hidden = { visible: false, required: true };
  const running: EditedTimer = { start: '2024-05-01T08:00:00Z', notes: null };
  const ended = { ...running, end: '2024-05-01T09:00:00Z' };
  const note = (notes: string) => ({ ...ended, notes });
  // The checks only ask whether something is selected, so an empty object will do as an item.
  const some = [{}] as never;
  const codes = { costCodes: some };
  const tags = [{ timerTagID: 'travel' }];
  // The limit is given as text and gets parsed. "short" has 5 characters and fails, "long enough"
  // has 11 and passes, and ten blanks are long enough but count as no note.
  const noted = { submissionInformation: { note: { ...required, minimumCharacterLimit: '10' } } };
  // Only kinds named under `associations` satisfy this, so a cost code doesn't and a job does. A
  // note of any length does as well.
  const any = { alwaysRequireAssociation: true, associations: { [JOBS]: { visible: true } } };

  // Each row gives a name, the configuration, the timer, the editor's choices and whether the
  // timer is valid.
  test.each<[string, TimerConfiguration, EditedTimer, TimerChoices, boolean]>([
    ['nothing asked for', {}, ended, {}, true],
    ['tags', { submissionInformation: { timerTags: required } }, ended, {}, false],
    ['tags given', { submissionInformation: { timerTags: required } }, ended, { timerTags: tags }, true],
    [
      'tags, still running',
      { ...clockin, submissionInformation: { timerTags: required } },
      running,
      {},
      true,
    ],
    ['tags, stopped', { ...clockin, submissionInformation: { timerTags: required } }, ended, {}, false],
    ['a short note', noted, note('short'), {}, false],
    ['a blank note', noted, note(' '.repeat(10)), {}, false],
    ['a long note', noted, note('long enough'), {}, true],
    ['anything, a cost code', any, ended, { associationTypes: codes }, false],
    ['anything, a job', any, ended, { associationTypes: { [JOBS]: some } }, true],
    ['anything, a note', any, note('n'), {}, true],
    ['a job', { associations: { [JOBS]: required } }, ended, { associationTypes: { [JOBS]: [] } }, false],
    [
      'what nobody can fill in',
      {
        alwaysRequireAssociation: true,
        associations: { [JOBS]: hidden },
        submissionInformation: { timerTags: hidden, note: hidden, costCodes: hidden },
        additionalFields: { [ASSETS]: hidden },
      },
      ended,
      {},
      true,
    ],
    ['an asset in support', { additionalFields: { [ASSETS]: required } }, ended, {}, false],
    [
      'a required value',
      {},
      ended,
      { customFields: [{ required: 1, fieldValue: { value: '' } }] as never },
      false,
    ],
  ])('%s', (_, configuration, timer, choices, valid) => {
    configure(configuration);
    // The silent call comes first, because an alert stays open once it is shown. The second call
    // must give the same answer and show an alert exactly when the timer is invalid.
    expect(Timers.validateTimer(timer, choices, false)).toBe(valid);
    expect(currentAlert()).toBeNull();
    expect(Timers.validateTimer(timer, choices)).toBe(valid);
    expect(currentAlert() === null).toBe(valid);
  });

  test('an approved timer is closed to people', () => {
    const approved = { ...ended, status: APPROVED };
    // Approval doesn't make the contents invalid, so the silent check passes; only the one that
    // speaks to a person refuses.
    expect(Timers.validateTimer(approved, {}, false)).toBe(true);
    expect(Timers.validateTimer(approved, {})).toBe(false);
    expect(currentAlert()!.message).toBe('Unable to edit approved timer');
  });

  test('over links nothing is waived, and an asset counts for its own part only', () => {
    const check = (links: TimerLink[], timer: EditedTimer = ended) =>
      Timers.validateTimerWithAssociations(timer, links, null);
    const rule = { [ASSETS]: required };
    configure({ ...clockin, associations: rule });
    // The same state passes in `validateTimer`, which lets a running timer off while people clock
    // in. Over links the requirement holds at once.
    expect(check([], running)).toBe(false);
    expect([check([link(150, 'crane')]), check([link(150, 'crane', support)])]).toEqual([true, false]);
    configure({ additionalFields: rule });
    // The reverse of the case above: once the rule is on the additional field, only the supporting
    // crane meets it.
    expect([check([link(150, 'crane')]), check([link(150, 'crane', support)])]).toEqual([false, true]);
    configure({ submissionInformation: { costCodes: required } });
    expect(check([link(EntityTypeID.COST_CODES, 'code')])).toBe(true);
    configure({ ...any, associations: { [ASSETS]: { visible: true } } });
    // Where any link will do, a supporting asset counts too, though it wouldn't meet a requirement
    // for assets as work.
    expect(check([link(150, 'crane', support)])).toBe(true);
  });
});
