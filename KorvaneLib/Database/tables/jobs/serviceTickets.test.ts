/*
 * Checks what a saved service ticket sends to the server and how prework authorisations are
 * listed. The first test saves line items and their ticket in one transaction and reads the queued
 * post back; the second fills another table of the same database and queries it by day and ticket.
 */
import dayjs from 'dayjs';

import { translator } from '@/app/strings/translator';
import { getPostBody } from '@/KorvaneLib/Database/postBody';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';

const { PreworkAuthorizations, ServiceTickets } = tables;

beforeAll(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'tickets.db' }));
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'tickets.db' });
});

test('a ticket brings its line items to the server, as they are after signing', async () => {
  const ticket = {
    ...(await ServiceTickets.getNewRecord()),
    updatedOn: '2024-03-05T10:00:00-05:00',
    displayID: 5,
    fileIDs: ['photo'],
  };
  const serviceTicketID = ticket.serviceTicketID!;
  // The line items go in before the ticket, whose post carries the stored items that bear its id.
  // "other" has no ticket and must stay out of the body.
  await inTransaction(async (inside) => {
    await inside.Assignments.saveEntitiesLocally([
      { assignmentID: 'item', serviceTicketID, completed: true, fileIDs: [] },
      { assignmentID: 'other' },
    ]);
    await inside.ServiceTickets.saveEntity(ticket);
  });
  const { posts } = await databaseService.getPostables();
  // The line items were saved locally only, so the ticket's post is the only one queued.
  expect(posts).toEqual([expect.objectContaining({ postID: serviceTicketID, entityType: 'ServiceTickets' })]);
  const body = JSON.parse(String(posts[0]!.postBody));
  expect(Object.keys(body)).toEqual(['id', 'createdOn', 'type', 'replaces', 'assignments', 'serviceTickets']);
  // The body's `createdOn` is the ticket's `updatedOn`, with its offset kept as it was.
  expect(body).toMatchObject({
    id: serviceTicketID,
    createdOn: ticket.updatedOn,
    type: 'create-serviceticket',
    assignments: [{ assignmentID: 'item', serviceTicketID, completed: true, fileIDs: [] }],
    serviceTickets: [{ serviceTicketID, fileIDs: ['photo'], showBreakdown: false }],
  });
  expect(body.assignments[0]).not.toHaveProperty('modDate');
  expect(body.serviceTickets[0]).not.toHaveProperty('displayID');

  // A record stored without its body gets the same one when it's sent.
  const record = { postID: serviceTicketID, entityType: 'ServiceTickets', modDate: 0 };
  // Without a stored body it is built again from the rows, which therefore have to be in the
  // table: an unknown id throws.
  expect(JSON.parse(await getPostBody({ ...record, entityID: serviceTicketID }))).toEqual(body);
  await expect(getPostBody({ ...record, entityID: 'nothing stored' })).rejects.toThrow('no row');
  // The ticket exists by now, so saving it again would take a patch, which this table rejects.
  await expect(ServiceTickets.saveEntity({ ...ticket, displayID: 6 })).rejects.toThrow(
    'not setup for patching',
  );
});

test('authorisations are listed by the local day on which service starts', async () => {
  const at = (day: number, hour: number) =>
    serverTime(dayjs().startOf('day').add(day, 'day').hour(hour).toDate());
  // 23:00 and 1:00 lie close to midnight, so in many time zones their UTC date differs from the
  // local one.
  await PreworkAuthorizations.saveEntitiesLocally([
    { preworkAuthorizationID: 'late', jobID: 'job', startOfService: at(0, 23) },
    { preworkAuthorizationID: 'withdrawn', jobID: 'job', startOfService: at(0, 5), deleted: 1 },
    { preworkAuthorizationID: 'early', jobID: 'job', startOfService: at(0, 1), serviceTicketID: 'ticket' },
    { preworkAuthorizationID: 'before', jobID: 'job', startOfService: at(-1, 23), signedOn: at(0, 1) },
    { preworkAuthorizationID: 'elsewhere', jobID: 'other', startOfService: at(0, 1) },
  ]);
  const list = async (...request: [timeFrame?: object | null, ticket?: string | null]) =>
    (await PreworkAuthorizations.getPreworkAuthorizations('job', ...request)).map(
      (row) => row.preworkAuthorizationID,
    );
  // Earliest first, unlike labour. The deleted row and that of the other job are missing.
  expect(await list()).toEqual(['before', 'early', 'late']);
  expect(await list(null, null)).toHaveLength(3);
  // A time frame without a start doesn't filter, so only the ticket narrows the list here.
  expect(await list({ value: '', start: null }, 'ticket')).toEqual(['early']);
  const today = { value: translator('utils.duedatefiltervalue.today'), start: at(0, 0), end: at(0, 23) };
  // "before" was signed today but starts yesterday: the start of service decides, not the
  // signature.
  expect(await list(today)).toEqual(['early', 'late']);
  const [first] = await PreworkAuthorizations.getPreworkAuthorizations('job', today);
  expect(first).toMatchObject({ lineItemDate: dayjs().format('YYYY-MM-DD'), preworkAuthItem: 1 });
});
