/** @jest-environment node */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { SUBMITTED } from '@/app/constants/timers';
import { TestClient } from '@/testing/serverClient';
import type { Row } from './Company';
import { startServer, type DevServer } from './startServer';

interface Page {
  lists: Record<string, Row[]>;
  /**
   * Goes back to the server as "after" for the following page; null ends the list.
   */
  next: string | null;
  mark: string;
}

interface Results {
  results: { id: string; state: string; message?: string }[];
}

let server: DevServer;
let client: TestClient;

// A new server for each test lets ids such as "1" be used again, and lets the counts of received
// messages start at zero.
beforeEach(async () => {
  server = await startServer();
  client = new TestClient(server);
  await client.signIn('tech@sample.test');
});
afterEach(() => server.close());

/**
 * Carries no modDate, so the server takes the time of saving from the digits that open the id:
 * "1_a" counts as 1. The tests below spread this and put their own entityType and body after it,
 * which therefore win.
 */
const change = (id: string, taskID: string, changes: Row) => ({
  kind: 'change',
  id,
  entityType: 'Tasks',
  entityID: taskID,
  body: { patchEntityKey: 'tasks', patch: { id: taskID, type: 'update-task', createdOn: '', changes } },
});

const upload = async (records: unknown[]) =>
  (await client.json<Results>('POST', 'MobileAsync/Data/', { records })).results;

const states = (results: Results['results']) => results.map((result) => result.state);

/**
 * Follows the cursor until it is null and joins the pages into one. The small default limit makes
 * longer lists take several requests.
 */
async function download(list: string, since: string | null = null, limit = 40): Promise<Page> {
  const all: Page = { lists: {}, next: null, mark: '' };
  let after: string | null = null;
  do {
    const query = new URLSearchParams({
      limit: String(limit),
      ...(since && { since }),
      ...(after && { after }),
    });
    const page: Page = await client.json<Page>('GET', `Mobile/Data/${list}?${query}`);
    // The array is created even when a page brings no rows, so a list without changes comes out as
    // [] and not as undefined.
    for (const [name, rows] of Object.entries(page.lists)) (all.lists[name] ??= []).push(...rows);
    after = page.next;
    all.mark = page.mark;
  } while (after);
  return all;
}

test('a list comes in pages, and after its mark only what has changed', async () => {
  const first = await download('tasks');
  const tasks = first.lists.tasks!;
  // The set counts each id once, so a row lost between two pages would leave it smaller than the
  // table.
  expect(new Set(tasks.map((task) => task.taskID)).size).toBe(server.company('1001').rows('tasks').length);
  expect((await download('tasks', first.mark)).lists.tasks).toEqual([]);

  const { taskID } = tasks[3]!;
  // The id is given in capitals to show that the row is found whatever its letters; the delta must
  // still carry the row's own spelling, as it is compared with the row downloaded first.
  server.company('1001').change('tasks', String(taskID).toUpperCase(), { description: 'Changed elsewhere' });
  const delta = (await download('tasks', first.mark)).lists.tasks!;
  expect(delta).toEqual([{ ...tasks[3], description: 'Changed elsewhere' }]);

  // Marks begin with the name of the server's run. A new name makes the old mark unreadable, hence
  // 410, while a list that isn't offered gets 404.
  server.transfers.forgetMarks();
  expect((await client.send('GET', `Mobile/Data/tasks?since=${first.mark}`)).status).toBe(410);
  expect((await client.send('GET', 'Mobile/Data/formItems')).status).toBe(404);
});

test('a record sent again is confirmed, not applied twice', async () => {
  const [task] = server.company('1001').rows('tasks');
  // The server recognizes a record by kind, id and modDate together, so the same note with another
  // modDate is a new record to it.
  const creation = (modDate: string, text: string, options = {}) => ({
    kind: 'create',
    id: 'note-1',
    modDate,
    entityType: 'TaskComments',
    entityID: 'note-1',
    body: { id: 'note-1', type: 'create-tasknote', taskNotes: [{ taskNoteID: 'note-1', text }], ...options },
  });
  const records = [creation('1', 'First'), change('1_a', String(task!.taskID), { description: 'Once' })];
  expect(states(await upload(records))).toEqual(['taken', 'taken']);
  // This edit comes between the two uploads. If the repeated change were applied again, the
  // description would return to "Once".
  server.company('1001').change('tasks', task!.taskID, { description: 'Later, by another' });

  expect(states(await upload(records))).toEqual(['taken', 'taken']);
  expect(server.company('1001').find('tasks', task!.taskID)!.description).toBe('Later, by another');
  // Records that are already known are confirmed before they reach this list, so it stays at two
  // although four were sent.
  expect(server.received).toHaveLength(2);

  // The same creation, saved anew on the device.
  expect(states(await upload([creation('2', 'Second')]))).toEqual(['taken']);
  expect(server.company('1001').find('taskNotes', 'note-1')!.text).toBe('Second');
  // Another device makes the row that is here already.
  expect(states(await upload([creation('3', 'Third', { ifMissing: true })]))).toEqual(['taken']);
  expect(server.company('1001').find('taskNotes', 'note-1')!.text).toBe('Second');
  // Two from the first upload, then the second and the third creation. The third counts as
  // received although ifMissing left the row as it was.
  expect((await client.json<unknown[]>('GET', 'received')).length).toBe(4);
});

test('only the entity of a refused record waits, and nothing of a refused record is kept', async () => {
  const [one, other] = server
    .company('1001')
    .rows('tasks')
    .map((task) => String(task.taskID));
  // The fault serves for one refusal only: the second upload of the same records goes through.
  server.faults.add({ kind: 'refuse', entityType: 'Tasks', entityID: one, message: 'Not today.' });
  const records = [
    change('1', one!, { description: 'a' }),
    change('2', other!, { description: 'b' }),
    change('3', one!, { description: 'c' }),
  ];
  const results = await upload(records);
  // The third record concerns the same task as the refused first one and must not overtake it. The
  // second concerns another task and is applied.
  expect(states(results)).toEqual(['refused', 'taken', 'waiting']);
  expect(results[0]!.message).toBe('Not today.');
  expect(states(await upload(records))).toEqual(['taken', 'taken', 'taken']);
  // Order of application, not of sending: "2" was taken in the first upload, "1" and "3" only in
  // the second, where "2" is merely confirmed.
  expect(server.received.map((message) => message.id)).toEqual(['2', '1', '3']);

  // The first note could be stored and the second can't, so the refusal has to leave the first one
  // out as well.
  const halfGood = { taskNotes: [{ taskNoteID: 'good' }, { text: 'without an id' }] };
  const creation = {
    kind: 'create',
    id: 'n',
    modDate: '1',
    entityType: 'TaskComments',
    entityID: 'n',
    body: halfGood,
  };
  expect(states(await upload([creation, change('4', 'unknown', {})]))).toEqual(['refused', 'refused']);
  expect(server.company('1001').find('taskNotes', 'good')).toBeUndefined();
});

test('a body that is not whole changes nothing; an answer can be lost after the records were taken', async () => {
  const [task] = server.company('1001').rows('tasks');
  const records = [change('1', String(task!.taskID), { description: 'a' })];
  // Without its last five characters the text is no longer valid JSON.
  const half = JSON.stringify({ records }).slice(0, -5);
  expect((await client.send('POST', 'MobileAsync/Data/', half)).status).toBe(400);
  // All records are read before the first is applied, so the empty one, which has no kind, also
  // keeps the good one before it from being taken.
  expect((await client.send('POST', 'MobileAsync/Data/', { records: [...records, {}] })).status).toBe(400);
  expect(server.received).toHaveLength(0);

  // Each fault is used up by one upload. The first loses the request before anything is applied,
  // the second loses the answer afterwards, so the count goes from 0 to 1.
  await client.send('POST', 'test/faults', [
    { kind: 'drop-before', path: 'MobileAsync/Data/' },
    { kind: 'drop-after', path: 'MobileAsync/Data/' },
  ]);
  await expect(upload(records)).rejects.toThrow();
  expect(server.received).toHaveLength(0);
  await expect(upload(records)).rejects.toThrow();
  expect(server.received).toHaveLength(1);
  // The device can't tell the two losses apart and sends again; the server knows the record by now
  // and confirms it without applying it.
  expect(states(await upload(records))).toEqual(['taken']);
  expect(server.received).toHaveLength(1);
});

test('of columns that hold only together, all are as the later save has them; lists alone are no quarrel', async () => {
  const company = server.company('1001');
  const job = { jobID: 'job', clientID: 'alpha', name: 'Alpha-Dig', contactIDs: ['a'] };
  company.put('jobs', job);
  // The patch holds the whole list as this device has it, while "lists" names only what was added.
  // "seen" holds the values that the device knew when it saved.
  const add = (id: string, contactID: string) => ({
    ...change(id, 'job', {}),
    entityType: 'Jobs',
    body: {
      patchEntityKey: 'jobs',
      patch: { id: 'job', type: 'update-job', createdOn: '', changes: { contactIDs: ['a', contactID] } },
      lists: { contactIDs: { added: [contactID], removed: [] } },
      together: {
        groups: [
          ['clientID', 'name'],
          ['clientID', 'contactIDs'],
        ],
        seen: { clientID: 'alpha', name: 'Alpha-Dig' },
      },
    },
  });
  company.change('jobs', 'job', { name: 'Alpha-Dig deeper' });
  // Both devices started from ['a']. Storing the second list whole would give ['a', 'c'] and lose
  // 'b'; merging the additions keeps both, and the name changed meanwhile stays.
  await upload([add('1_one', 'b'), add('2_two', 'c')]);
  expect(company.find('jobs', 'job')).toMatchObject({
    name: 'Alpha-Dig deeper',
    contactIDs: ['a', 'b', 'c'],
  });
  // Now the client differs from the one seen, so contacts of two clients would mix. The later save
  // wins for the whole group: client and name go back to alpha's, 'd' is added to 'a', and 'x' is
  // gone.
  company.change('jobs', 'job', { clientID: 'beta', name: 'Beta-Dig', contactIDs: ['x'] });
  await upload([add('3_three', 'd')]);
  expect(company.find('jobs', 'job')).toMatchObject({ ...job, contactIDs: ['a', 'd'] });
});

test('parts that two people bring back at once, each without a connection, are both counted', async () => {
  const company = server.company('1001');
  company.put('associatedProducts', { associatedProductID: 'out', taken: 5, checkedIn: 0 });
  const bringBack = (id: string, checkedIn: number) => ({
    ...change(id, 'out', {}),
    entityType: 'AssociatedProducts',
    body: {
      patchEntityKey: 'associatedProducts',
      patch: { id: 'out', type: 'update-associatedproduct', createdOn: '', changes: { checkedIn } },
      counts: { checkedIn },
    },
  });
  // The last record repeats the one before it and is only confirmed. The sum is therefore 0 + 2 +
  // 1 = 3, where storing the plain values would leave 1 and counting the repeat would give 4.
  await upload([bringBack('1_one', 2), bringBack('2_two', 1), bringBack('2_two', 1)]);
  expect(company.find('associatedProducts', 'out')).toMatchObject({ taken: 5, checkedIn: 3 });
});

test('of two readings of a meter the higher one stays, whichever comes first, unless it is what somebody corrects', async () => {
  const company = server.company('1001');
  company.put('assets', { assetID: 'digger', hours: '3000' });
  // "seen" is the reading that the person had before them, which tells a correction from a reading
  // that merely arrives late.
  const read = (id: string, hours: string, seen: string) => ({
    ...change(id, 'digger', {}),
    entityType: 'Asset',
    body: {
      patchEntityKey: 'assets',
      patch: { id: 'digger', type: 'update-asset', createdOn: '', changes: { hours } },
      meters: { hours: seen },
    },
  });
  await upload([read('1_one', '3130', '3000')]);
  // Without a signal: a reading, and its correction.
  await upload([read('2_two', '3080', '3000'), read('3_three', '3008', '3080')]);
  // 3080 is below the stored 3130 and was entered over 3000. 3008 corrects 3080, which was never
  // stored here, so neither replaces 3130.
  expect(company.find('assets', 'digger')).toMatchObject({ hours: '3130' });
  // This one was entered over 3130, the very value stored, so it counts as a correction and may
  // lower it.
  await upload([read('4_four', '313', '3130')]);
  expect(company.find('assets', 'digger')).toMatchObject({ hours: '313' });
});

test('what a customer has signed for stays on that ticket, whoever else signs for it', async () => {
  const company = server.company('1001');
  company.put('assignments', { assignmentID: 'clamps', quantity: 3, serviceTicketID: null });
  // Each ticket claims the shared assignment on condition that it has no ticket yet, and brings a
  // second assignment of its own.
  const sign = (serviceTicketID: string, quantity: number) => ({
    kind: 'create',
    id: serviceTicketID,
    modDate: '1',
    entityType: 'ServiceTickets',
    entityID: serviceTicketID,
    body: {
      type: 'create-serviceticket',
      replaces: { serviceTicketID: null },
      assignments: [
        { assignmentID: 'clamps', quantity, serviceTicketID },
        { assignmentID: `of ${serviceTicketID}`, quantity, serviceTicketID },
      ],
      serviceTickets: [{ serviceTicketID }],
    },
  });
  expect(states(await upload([sign('first', 3), sign('second', 20)]))).toEqual(['taken', 'taken']);
  // The second ticket finds the assignment claimed, so neither its quantity of 20 nor its id gets
  // in. It is still taken, and its own assignment is stored.
  expect(company.find('assignments', 'clamps')).toMatchObject({ quantity: 3, serviceTicketID: 'first' });
  expect(company.find('assignments', 'of second')).toMatchObject({ serviceTicketID: 'second' });
});

test('the same time is submitted once, but for each of several line items, and links go no further than their hours', async () => {
  const company = server.company('1001');
  const at = (hour: number) => `2026-03-02T${String(hour).padStart(2, '0')}:00:00.000Z`;
  // Puts the entry and its link straight into the company's tables, so no submission check runs
  // here; "row" overrides the defaults.
  const enter = (timerID: string, from: number, to: number, lineItem: string, row: Row = {}) => {
    company.put('timers', { timerID, employeeID: 'ann', start: at(from), end: at(to), status: 0, ...row });
    const link = { timerAssociationID: `of ${timerID}`, timerID, entityTypeID: EntityTypeID.ASSIGNMENTS };
    company.put('timerAssociations', { ...link, entityID: lineItem });
  };
  enter('morning', 8, 12, 'dig');
  enter('by the foreman', 11, 15, 'dig');
  enter('afternoon', 15, 16, 'dig');
  enter('elsewhere', 8, 12, 'fill');
  enter('of another', 8, 12, 'dig', { employeeID: 'bob' });
  enter('on the job alone', 9, 10, 'dig');
  // A link to a job is no line item, so this entry can't stand apart from the morning that it lies
  // within.
  company.change('timerAssociations', 'of on the job alone', { entityTypeID: EntityTypeID.JOBS });
  const edit = (list: 'timers' | 'timerAssociations', id: string, changes: Row, replaces?: Row) => ({
    ...change(id, id, {}),
    entityType: list === 'timers' ? 'Timers' : 'TimerAssociations',
    body: { patchEntityKey: list, patch: { id, type: '', createdOn: '', changes }, replaces },
  });
  const submit = (id: string) => edit('timers', id, { status: SUBMITTED });
  // The order decides who is refused. The foreman's 11 to 15 meets the morning's 8 to 12 on the
  // same line item, and would be taken if it came first. "elsewhere" has another line item, and
  // "of another" another employee.
  const ids = ['morning', 'afternoon', 'elsewhere', 'of another', 'by the foreman', 'on the job alone'];
  const [taken, refused] = ['taken', 'refused'];
  expect(states(await upload(ids.map(submit)))).toEqual([taken, taken, taken, taken, refused, refused]);

  // Whoever knows that they were submitted may move them; a new link doesn't know.
  const move = (timerID: string, status: number | null) =>
    edit('timerAssociations', `of ${timerID}`, { entityID: 'fill' }, { status });
  const moves = [move('morning', null), move('afternoon', SUBMITTED), move('by the foreman', null)];
  // The morning is submitted, which null doesn't match. The afternoon's sender names the right
  // status. The foreman's entry was refused above and so never became submitted, which leaves its
  // link free to move.
  expect(states(await upload(moves))).toEqual(['refused', 'taken', 'taken']);
});
