/*
 * Runs the timer tables against a real local database, which is created and filled with two people
 * and two tags before each test and deleted after it. Rows are stored through the tables, and the
 * tests then check what is read back, what stays stored and, for changes, which patches wait for
 * the server. The tests of hours, conflicts and cuts work on plain objects instead. Configuration
 * and open alerts live outside the database, so they are reset separately after each test. Most
 * times are counted from the current day, because rules such as missing, future or forgotten
 * depend on the clock.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { TimerConfigurationModalHelper, type TimerConfiguration } from '@/app/constants/timerConfiguration';
import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import type { EditedTimer } from './editedTimer';
import type { TimerLink } from './TimerAssociationsTable';

const { Timers, TimerAssociations, TimerTags, TimeEntryTimerTags, CostCodes } = tables;

/** A local time some days from now. */
const at = (day: number, hour: number, minute = 0, second = 0) =>
  serverTime(dayjs().startOf('day').add(day, 'day').hour(hour).minute(minute).second(second).toDate());

/**
 * Replaces the whole configuration held by Timers, so a second call drops what the first one set
 * unless it is passed again.
 */
const configure = (value: TimerConfiguration) =>
  Timers.setTimerConfigurationModalHelper(new TimerConfigurationModalHelper({ value }));
/**
 * With this entry type planned times don't count as hours; without it they do.
 */
const clockin = { timeEntryOptions: { entryType: 'clockin' } };

/** The messages of the alerts that stand open; they are dismissed. */
function alerts(): (string | null | undefined)[] {
  const messages = [];
  // Ends only because each alert is answered: an open alert would otherwise be returned again and
  // again. Answering with null presses none of its buttons.
  for (let alert = currentAlert(); alert; alert = currentAlert()) {
    messages.push(alert.message);
    answerAlert(alert, null);
  }
  return messages;
}

/** What waits for the server, in the order in which it was written: the row's name and what it says. */
async function sent(): Promise<string[]> {
  // New rows are listed ahead of changes. A patch keeps its changes as JSON text, in which the
  // written columns lie under patch.changes, so a test sees exactly which columns go out.
  const { posts, patches } = await databaseService.getPostables();
  return [
    ...posts.map((post) => `new ${post.entityType}`),
    ...patches.map(
      (patch) => `${patch.entityType} ${JSON.stringify(JSON.parse(String(patch.changes)).patch.changes)}`,
    ),
  ];
}

/**
 * The id is made of the timer and the entity, with a suffix for links of a custom field, so a
 * timer can have both kinds of link to one entity. Whatever is in `more` comes last and wins.
 */
const link = (timerID: string, entityTypeID: number, entityID: string, more: TimerLink = {}) => ({
  timerAssociationID: `${timerID} ${entityID}${more.customFieldID ? ' support' : ''}`,
  ...{ timerID, entityTypeID, entityID },
  ...more,
});

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'timers.db' });
  // The apostrophe and the missing last name are deliberate test data: names must survive SQL
  // quoting, and a person with a first name alone must be shown as "Bo", without a gap.
  await tables.Employee.saveEntitiesLocally([
    { employeeID: 'ann', firstName: 'Ann', lastName: "O'Neil" },
    { employeeID: 'bo', firstName: 'Bo' },
  ]);
  // The quotes in the first name must survive the JSON in which queries return tags. The deleted
  // tag is no longer offered but still shows on timers that carry it.
  await TimerTags.saveEntitiesLocally([
    { timerTagID: 'travel', name: 'Travel "far"' },
    { timerTagID: 'old', name: 'à part', deleted: 1 },
  ]);
});
// The connection is closed before the file is deleted. Alerts left open by a failed test are
// dismissed here, so that the next test doesn't find them.
afterEach(async () => {
  configure({});
  alerts();
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'timers.db' });
});

describe('lists', () => {
  beforeEach(async () => {
    const ofAnn = { employeeID: 'ann' };
    // Each row stands for one case: planned times without real ones, a timer without an end, a
    // shift over midnight, a deleted timer, another person's, and one whose employee has no row
    // and which the join therefore drops.
    await Timers.saveEntitiesLocally([
      { timerID: 'done', ...ofAnn, start: at(0, 8), end: at(0, 10) },
      { timerID: 'planned', ...ofAnn, plannedStart: at(0, 12), plannedEnd: at(0, 13) },
      { timerID: 'running', ...ofAnn, start: at(0, 7) },
      { timerID: 'last week', ...ofAnn, start: at(-7, 23, 59), end: at(-6, 1) },
      { timerID: 'deleted', ...ofAnn, start: at(0, 8), end: at(0, 9), deleted: 1 },
      { timerID: 'of bo', employeeID: 'bo', start: at(0, 9), end: at(0, 11) },
      { timerID: 'of a stranger', employeeID: 'cy', start: at(0, 9) },
    ]);
    // "done" hangs on two line items of the same ticket. "running" has lost its link to the line
    // item and is linked to a task with the same id, so queries must compare the entity type as
    // well as the id.
    await TimerAssociations.saveEntitiesLocally([
      ...['done', 'planned', 'deleted', 'of bo', 'of a stranger'].map((timerID) =>
        link(timerID, EntityTypeID.ASSIGNMENTS, 'dig'),
      ),
      link('done', EntityTypeID.ASSIGNMENTS, 'fill'),
      link('running', EntityTypeID.ASSIGNMENTS, 'dig', { deleted: 1 }),
      link('running', EntityTypeID.TASKS, 'dig'),
    ]);
    await tables.Assignments.saveEntitiesLocally([
      { assignmentID: 'dig', serviceTicketID: 'ticket' },
      { assignmentID: 'fill', serviceTicketID: 'ticket' },
    ]);
    // The first two rows give "done" a live tag and a deleted one. The only tag row of "planned"
    // is itself deleted, which leaves that timer without tags.
    await TimeEntryTimerTags.saveEntitiesLocally([
      { timeEntryTimerTagID: '1', timerTagID: 'travel', timeEntryID: 'done' },
      { timeEntryTimerTagID: '2', timerTagID: 'old', timeEntryID: 'done' },
      { timeEntryTimerTagID: '3', timerTagID: 'old', timeEntryID: 'planned', deleted: 1 },
    ]);
  });

  test('a timer comes with its person, its tags and its links', async () => {
    const rows = await Timers.getTimerEmployeeAssociationViewsByAssignment('dig');
    // Newest first, by the planned start where there is no real one: 12:00, 9:00, 8:00.
    expect(rows.map((row) => [row.timerID, row.employeeName])).toEqual([
      ['planned', "Ann O'Neil"],
      ['of bo', 'Bo'],
      ['done', "Ann O'Neil"],
    ]);
    const [planned, , done] = rows;
    // Views with links give an empty list where there are no tags; the plain views further down
    // give null.
    expect(planned!.timeEntryTimerTags).toEqual([]);
    // The query doesn't order the tags, and the deleted one is in the list too, so the test asks
    // just that this entry be among them.
    expect(done!.timeEntryTimerTags).toEqual(
      expect.arrayContaining([{ timerTagID: 'travel', id: 'travel', name: 'Travel "far"' }]),
    );
    const stored = await TimerAssociations.getTimerAssociationsByTimerID('done');
    expect(done!.originalTimerAssociations).toHaveLength(2);
    // Type and deletion mark must come back as numbers although the list passes through JSON, and
    // an absent custom field as null.
    expect(done!.originalTimerAssociations[0]).toMatchObject({
      entityTypeID: 320,
      deleted: 0,
      customFieldID: null,
    });
    // The view query names the link columns one by one. A column added to the table but not to
    // that query makes this fail.
    expect(Object.keys(done!.originalTimerAssociations[0]!).sort()).toEqual(Object.keys(stored[0]!).sort());
    // Saving compares the two lists. If they shared their objects, an edit would change both and
    // go unnoticed.
    done!.newTimerAssociations[0]!.entityID = 'changed';
    expect(done!.originalTimerAssociations[0]!.entityID).not.toBe('changed');

    const [, , view] = await Timers.getTimerViewsByAssignment('dig');
    expect(view).toMatchObject({ timerID: 'done', timeEntryTimerTags: done!.timeEntryTimerTags });
    expect((await Timers.getTimersByTask('dig'))[0]).toMatchObject({
      timerID: 'running',
      timeEntryTimerTags: null,
    });
    expect((await TimerTags.getTimerTagsByTimer('done')).map((tag) => tag.timerTagID)).toEqual([
      'travel',
      'old',
    ]);
  });

  test('by day, by ticket, running, for the counts of a day and a week', async () => {
    const ids = (rows: EditedTimer[]) => rows.map((row) => row.timerID);
    const utc = (time: string) => dayjs(time).toISOString();
    // The query reads its bounds as UTC days. Local noon falls on the same date in UTC wherever
    // the offset is under twelve hours, which midnight would not.
    const days = (from: number, to: number) =>
      Timers.getTimerEmployeeAssociationViewsByEmployeeDates('ann', utc(at(from, 12)), utc(at(to, 12)));
    // Days are listed oldest first, unlike the lists by line item or ticket.
    expect(ids(await days(0, 0))).toEqual(['running', 'done', 'planned']);
    expect(ids(await days(-7, -7))).toEqual(['last week']);
    // "done" appears once, though two of the ticket's line items lead to it.
    expect(ids(await Timers.getTimerViewsByServiceTicketID('ticket'))).toEqual(['planned', 'of bo', 'done']);
    expect(ids(await Timers.getRunningTimers('ann'))).toEqual(['running']);
    const today = ['ann', utc(at(0, 0)), utc(at(0, 23, 59))] as const;
    // Counts links to line items, not timers: two for "done", one for "planned". The link of
    // "running" to its line item is deleted, and its task link is of another type.
    expect(await Timers.getTodaysTimerData(...today)).toEqual({ count: 3 });
    // Sorted here because the query for a week promises no order.
    expect(ids(await Timers.getWeeklyTimersData(...today)).sort()).toEqual(['done', 'planned', 'running']);
    // A shift over the end counts where it begins.
    const between = (from: number, to: number) =>
      Timers.getWeeklyTimersData('ann', at(from, 0), at(to, 23, 59)).then(ids);
    // The shift begins at 23:59 on day -7, exactly on the upper bound of the first window, so
    // bounds are inclusive. It ends on day -6, yet the second window doesn't list it.
    expect([await between(-8, -7), await between(-6, -5)]).toEqual([['last week'], []]);
  });
});

test('cost codes are offered and shown with their category', async () => {
  await tables.CostCategories.saveEntitiesLocally([
    { costCategoryID: 'road', name: 'Road' },
    { costCategoryID: 'gone', name: 'Gone', deleted: 1 },
  ]);
  // One code is deleted itself, another belongs to a deleted category; neither may be offered.
  await CostCodes.saveEntitiesLocally([
    { costCodeID: 'b', costCategoryID: 'road', number: '20' },
    { costCodeID: 'a', costCategoryID: 'road', number: '10' },
    { costCodeID: 'old', costCategoryID: 'road', number: '05', deleted: 1 },
    { costCodeID: 'lost', costCategoryID: 'gone', number: '01' },
  ]);
  const offered = await CostCodes.getSelectionListItems({ selectedIDs: ['b'] });
  // The selected code comes first, although its number 20 would sort after 10.
  expect(offered.map((row) => CostCodes.getSelectionListItemTitle(row))).toEqual(['Road - 20', 'Road - 10']);
  // The search is matched regardless of case and across category and number: "road 1" finds "Road
  // - 10".
  expect(await CostCodes.getSelectionListItems({ searchString: 'road 1' })).toHaveLength(1);
  // A deleted code can still be shown by its id, but one whose category is deleted gives null.
  expect(await CostCodes.getCostCodeView('old')).toMatchObject({ costCategoryName: 'Road' });
  expect(await CostCodes.getCostCodeView('lost')).toBeNull();
  expect((await TimerTags.getSelectionListItems()).map((tag) => tag.timerTagID)).toEqual(['travel']);
});

describe('times', () => {
  // The id is derived from the two times, so spans with equal times share an id unless `more` sets
  // another.
  const span = (start: string | null, end: string | null, more: EditedTimer = {}): EditedTimer => ({
    ...{ timerID: `${start} ${end}`, employeeID: 'ann', status: UNSUBMITTED, start, end },
    ...more,
  });

  test('planned times count where spans are entered, and only there', () => {
    // 100 minutes, which are 1.67 hours after rounding.
    const planned = span(null, null, { plannedStart: at(0, 8), plannedEnd: at(0, 9, 40) });
    const running = span(at(0, 8), null);
    // Shown as 8:00 to 8:30.
    const punched = span(at(0, 8, 0, 50), at(0, 8, 30, 10));
    // A function, so that the same values are worked out anew after the configuration changes.
    const states = () => [
      [planned, running].map((timer) => Timers.getHoursOrStatus(timer)),
      [planned, running, punched].map((timer) => Timers.calculateHours([timer])),
      Timers.getDateTimeFormatted(planned),
      Timers.getTimeFormatted(planned),
    ];
    const day = dayjs().format('MMM D');
    // The punched timer lasts 29 minutes and 20 seconds but counts 0.5, as seconds are dropped at
    // both ends. No hours at all give the text "0", not a number.
    expect(states()).toEqual([
      ['1.67 hrs', 'Running'],
      [1.67, '0', 0.5],
      '8:00 AM - 9:40 AM',
      '8:00 AM - 9:40 AM',
    ]);
    configure(clockin);
    expect(states()).toEqual([
      ['Pending', 'Running'],
      ['0', '0', 0.5],
      `Sheduled: ${day}, 8:00 AM - 9:40 AM`,
      '',
    ]);
    // A planned start that has passed without a real one turns "Pending" into "Missing".
    expect(Timers.getHoursOrStatus(span(null, null, { plannedStart: at(-1, 8) }))).toBe('Missing');
    const overnight = span(at(0, 22), at(1, 6));
    expect(Timers.getTimeFormatted(overnight)).toBe(
      `10:00 PM - ${dayjs().add(1, 'day').format('MMM D')}, 6:00 AM`,
    );
  });

  test('overlapping timers conflict, touching ones and submitted ones do not', () => {
    // Each timer is checked against a list that contains it too, so it must not conflict with
    // itself.
    const conflicts = (...timers: EditedTimer[]) =>
      timers.map((timer) => Timers.isConflictingTimer(timer, timers));
    const next = span(at(0, 10), at(0, 11));
    expect(conflicts(span(at(0, 9), at(0, 10)), next)).toEqual([false, false]);
    expect(conflicts(span(at(0, 9), at(0, 10, 1)), next)).toEqual([true, true]);
    // The overlap of 37 seconds vanishes, since times are compared by whole minutes, as they are
    // shown.
    expect(conflicts(span(at(0, 9), at(0, 10, 0, 37)), next)).toEqual([false, false]);
    const submitted = span(at(0, 9), at(0, 10, 1), { status: SUBMITTED });
    // Neither the submitted timer nor the open one is flagged, while the unsubmitted one between
    // 10:00 and 11:00 still is.
    expect(conflicts(submitted, next, span(at(0, 9), null))).toEqual([false, true, false]);
    // What counts as hours must not count twice.
    const planned = span(null, null, { plannedStart: at(0, 8), plannedEnd: at(0, 16) });
    expect(conflicts(planned, next)).toEqual([true, true]);
    configure(clockin);
    expect(conflicts(planned, next)).toEqual([false, false]);
  });

  // The cut is the middle, taken down to the full minute: half of 61.5 minutes leads to 9:30:45,
  // hence 9:30. A timer of one minute is cut at its own start, which leaves the first part empty.
  test.each([
    [at(0, 10, 1, 30), at(0, 9, 30)],
    [at(0, 9, 1), at(0, 9)],
  ])('a timer from 9:00 to %s is cut at %s', async (end, cut) => {
    const { originalTimer, newTimer } = await Timers.splitTimer(span(at(0, 9), end));
    expect([originalTimer, newTimer].map((part) => [part.start, part.end])).toEqual([
      [at(0, 9), cut],
      [cut, end],
    ]);
  });
});

test('a copy has links and custom values of its own', async () => {
  // The creator stands in the new links alone, so the test can tell from which of the two lists
  // the copy takes its own.
  const source = {
    ...(await Timers.getNewRecord('ann')),
    ...{ notes: 'à "b"', employeeName: 'Ann', timeEntryTimerTags: [{ timerTagID: 'travel' }] },
    newTimerAssociations: [link('source', 1580, 'job', { createdByID: 'user' })],
    originalTimerAssociations: [link('source', 1580, 'job')],
    customFields: [
      { customFieldID: 'f', fieldValue: { fieldValueID: 'v', value: '1', displayValue: 'One' } },
    ] as never,
  };
  expect(source.id).toBe(source.timerID);
  const copy = await Timers.cloneEntity(source);
  const { timerID } = copy;
  expect(timerID).not.toBe(source.timerID);
  expect(copy).toMatchObject({ id: timerID, notes: 'à "b"', employeeID: 'ann', employeeName: 'Ann' });
  expect(copy.newTimerAssociations).toEqual([
    expect.objectContaining({ timerID, entityID: 'job', createdByID: 'user' }),
  ]);
  expect(copy.newTimerAssociations![0]!.timerAssociationID).not.toBe('source job');
  expect(copy.originalTimerAssociations).toBeUndefined();
  const { fieldValue } = copy.customFields![0]!;
  // The value is tied to the copy and marked as edited, under a new id, so that it is the copy's
  // own and not the source's.
  expect(fieldValue).toMatchObject({ itemID: timerID, edited: true, value: '1', displayValue: 'One' });
  expect(fieldValue.fieldValueID).not.toBe('v');
  // Without links the property is left out altogether rather than set to an empty list.
  expect(await Timers.cloneEntity({ ...source, newTimerAssociations: [] })).not.toHaveProperty(
    'newTimerAssociations',
  );
});

describe('single changes', () => {
  test('who forgot to clock out has worked for a day at most, and keeps what others changed', async () => {
    await Timers.saveEntitiesLocally([
      { timerID: 'forgotten', employeeID: 'ann', start: serverTime(dayjs().subtract(30, 'hour').toDate()) },
      { timerID: 'fresh', employeeID: 'ann', start: serverTime(dayjs().subtract(10, 'minute').toDate()) },
    ]);
    // "gone" has no row; it must not keep the other two from being stopped.
    await Timers.stopRunningTimers(['forgotten', 'fresh', 'gone'], new Date());
    const rows = await Promise.all(['forgotten', 'fresh'].map((id) => Timers.getEntity(id)));
    // The 30 hours are capped at 23:59, counted from the start; the ten minutes stay as they are.
    expect(rows.map((row) => dayjs(row!.end).diff(row!.start, 'minute'))).toEqual([23 * 60 + 59, 10]);

    const readLongAgo = rows[0]!;
    await Timers.changeEntity('forgotten', { notes: 'new' });
    // The result is built on the outdated row that was passed in, hence the empty notes. In the
    // database only the status is changed, so the newer notes survive.
    expect(await Timers.submitTimer(readLongAgo)).toMatchObject({ status: SUBMITTED, notes: null });
    expect(await Timers.getEntity('forgotten')).toMatchObject({ status: SUBMITTED, notes: 'new' });
  });

  test('a time written in another way is no change', async () => {
    await databaseService.mergeEntities({
      tableName: 'Timers',
      entities: [{ timerID: 't', start: '2024-05-01T08:00:00Z', end: '2024-05-01T09:00:00Z' }],
    });
    const base = (await Timers.getEntity('t'))!;
    // The start is the same moment as the stored one, but a Date instead of a text; comparing the
    // raw values would report a change.
    const edited = { start: new Date(base.start!) as never, end: new Date('2024-05-01T10:00:00Z') as never };
    await Timers.saveEdited(base, { ...base, ...edited });
    expect(await sent()).toEqual(['Timers {"end":"2024-05-01T12:00:00+02:00"}']);
  });

  test('who corrects the start of a running timer leaves it stopped where somebody has stopped it meanwhile', async () => {
    await Timers.saveEntityLocally({ timerID: 't', employeeID: 'ann', start: at(-1, 8) });
    const base = { ...(await Timers.getEntity('t'))!, timeEntryTimerTags: [] };
    const stopped = { end: at(-1, 17), endTimeZoneIANA: 'Europe/Paris' };
    await Timers.saveEntityLocally({ ...base, ...stopped });
    // `base` is the row as it was before the stop was stored. Against it only the start differs,
    // so the end and its time zone are not overwritten with the empty ones of the editor.
    await Timers.saveTimerEmployeeAssociationView({ ...base, base, start: at(-1, 7) });
    expect(await Timers.getEntity('t')).toMatchObject({ start: at(-1, 7), ...stopped });

    // Nor does it say anything of an end, or of a start, that only the office knows of yet.
    await Timers.saveEntityLocally({ timerID: 'running', employeeID: 'ann', start: at(-1, 8) });
    await Timers.changeEntity('running', { start: at(-1, 7) });
    await Timers.saveEntityLocally({ timerID: 'another', employeeID: 'ann', start: at(-1, 8) });
    await Timers.stopTimer({ timerID: 'another', start: at(-1, 8) }, at(-1, 9));
    const { patches } = await databaseService.getPostables();
    // One entry for each patch, in the order written: a new start where an end is stored, a new
    // start on an open timer, and a stop.
    expect(patches.map(({ changes }) => 'together' in JSON.parse(String(changes)))).toEqual([
      true,
      false,
      false,
    ]);
  });

  test('a timer is deleted when the person says so', async () => {
    await Timers.saveEntityLocally({ timerID: 't', employeeID: 'ann' });
    const press = async (button: number) => {
      // Not awaited here: the promise settles once the alert is answered, so waiting for it first
      // would block the test.
      const answer = Timers.deleteTimerWithAlert({ timerID: 't' });
      const alert = currentAlert()!;
      answerAlert(alert, alert.buttons[button]!);
      return answer;
    };
    expect(await press(0)).toBeUndefined();
    expect(await Timers.getEntity('t')).toMatchObject({ deleted: 0 });
    expect(await press(1)).toMatchObject({ deleted: true });
    // One entry for both presses: the first button wrote nothing.
    expect(await sent()).toEqual(['Timers {"deleted":true}']);
  });

  test('whoever starts a planned entry says that it is there, and leaves that to the office from then on', async () => {
    await Timers.saveEntityLocally({ timerID: 't', employeeID: 'ann', plannedStart: at(0, 8) });
    await Timers.changeEntity('t', { notes: 'early' });
    await Timers.changeEntity('t', { start: at(0, 6) });
    await Timers.changeEntity('t', { start: at(0, 7) });
    const deleted = (await sent()).map((change) => change.includes('"deleted":false'));
    // The mark goes along with the change that gives the entry its first start, not with notes
    // before it or a corrected start after it.
    expect(deleted).toEqual([false, true, false]);
  });

  test('a week is submitted without what is open, overlapping, yet to come or incomplete', async () => {
    const timer = (timerID: string, hour: number, more: EditedTimer = {}): EditedTimer => ({
      ...{ timerID, employeeID: 'ann', status: UNSUBMITTED, start: at(-1, hour), end: at(-1, hour + 1) },
      ...{ notes: 'done', ...more },
    });
    // Apart from the first, each row has a trait that may matter for submitting; "one" and "over
    // it" cover the same hour.
    const week = [
      timer('good', 1),
      timer('rejected', 2, { status: REJECTED }),
      timer('approved', 3, { status: APPROVED }),
      timer('one', 4),
      timer('over it', 4),
      timer('future', 6, { start: at(1, 6), end: at(2, 1) }),
      timer('without note', 8, { notes: null }),
      timer('planned', 9, { start: null, end: null, plannedStart: at(-1, 9), plannedEnd: at(-1, 10) }),
      timer('of nobody', 12, { employeeID: null }),
    ];
    await Timers.saveEntitiesLocally(week);
    const note = { alwaysRequireAssociation: true, submissionInformation: { note: { visible: true } } };
    configure({ ...note, ...clockin });
    // Each timer is judged alone here, so the two that overlap pass; their conflict shows when the
    // week is submitted as a whole.
    expect(await Promise.all(week.map((one) => Timers.canSubmit(one, false)))).toEqual(
      week.map(({ timerID }) => ['good', 'rejected', 'one', 'over it'].includes(timerID!)),
    );
    // Without the clock-in entry type planned times count again, so "planned" can now be
    // submitted.
    configure(note);
    const submitted = await Timers.submitUnsubmittedTimers(week);
    // Every timer comes back in its place: submitted, refused with a reason, or passed over with
    // null, as the approved one and the one without an employee are.
    expect(submitted.map((one) => [one.timerID, one.status === SUBMITTED || one.reason])).toEqual([
      ['good', true],
      ['rejected', true],
      ['approved', null],
      ['one', 'Conflicting Timer'],
      ['over it', 'Conflicting Timer'],
      ['future', 'Future Record'],
      ['without note', 'Required fields are missing'],
      ['planned', true],
      ['of nobody', null],
    ]);
    // Three timers were submitted, so three patches wait; refused ones write nothing.
    expect(await sent()).toEqual([
      ...Array(2).fill('Timers {"status":1}'),
      // A plan may have dropped its day meanwhile.
      'Timers {"status":1,"deleted":false}',
    ]);
    // The reasons are handed back to the caller and not shown as alerts.
    expect(alerts()).toEqual([]);
  });
});
