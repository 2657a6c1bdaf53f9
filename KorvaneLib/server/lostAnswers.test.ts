import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import Korvane from './Korvane';

const { FormSubmission, WorkOrders } = tables;
const UPLOAD = 'MobileAsync/Data/';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
});

afterEach(async () => {
  jest.restoreAllMocks();
  await closeTestServer(server);
});

const company = () => server.company(tenants.plant);

const pending = (count: number) => until(async () => (await Database.countPending()) === count);

/** Gives what the download asked for. */
async function downloadWorkOrders(): Promise<string[]> {
  const { length } = server.requests;
  expect(await Korvane.getData('workOrders', true)).toBe('success');
  return server.requests
    .slice(length)
    .filter(({ path }) => path === 'Mobile/Data/workOrders')
    .map(({ query }) => query.id ?? (query.since ? 'changes' : 'all'));
}

test('a new row that a download passed over comes once its record is taken', async () => {
  await downloadWorkOrders();
  server.faults.add({ kind: 'drop-after', path: UPLOAD, times: 0 });
  const workOrder = { ...(await WorkOrders.getNewRecord()), name: 'Mine' };
  const id = workOrder.workOrderID!;
  await WorkOrders.saveEntity(workOrder);
  await until(() => server.received.length === 1);
  company().change('workOrders', id, { name: 'Theirs' });
  await downloadWorkOrders();
  expect(await WorkOrders.getEntity(id)).toMatchObject({ name: 'Mine' });

  server.faults.clear();
  expect(await downloadWorkOrders()).toEqual([id]);
  const { displayID } = company().find('workOrders', id)!;
  expect(displayID).toBeGreaterThan(0);
  expect(await WorkOrders.getEntity(id)).toMatchObject({ name: 'Theirs', displayID });
  expect(await downloadWorkOrders()).toEqual([]);
});

test('so does a single column, while a record that is refused for ever keeps its own and costs nothing', async () => {
  await downloadWorkOrders();
  const id = String(company().rows('workOrders')[0]!.workOrderID);
  server.faults.add({ kind: 'drop-after', path: UPLOAD, times: 0 });
  await WorkOrders.changeEntity(id, { name: 'Mine' });
  await until(() => server.received.length === 1);
  const refusal = { kind: 'refuse', entityID: id, times: 0 } as const;
  server.faults.add(refusal);
  await WorkOrders.changeEntity(id, { notes: 'Refused' });
  company().change('workOrders', id, { name: 'Theirs', notes: 'Theirs' });
  await downloadWorkOrders();

  server.faults.clear();
  server.faults.add(refusal);
  await pending(1);
  expect(await downloadWorkOrders()).toEqual([id]);
  expect(await WorkOrders.getEntity(id)).toMatchObject({ name: 'Theirs', notes: 'Refused' });
  expect(await downloadWorkOrders()).toEqual([]);
});

describe('a form', () => {
  const formSubmissionID = 'form';
  const save = async (isSubmitted: boolean) =>
    FormSubmission.saveEntity(
      { ...(await FormSubmission.getNewRecord()), formSubmissionID, isSubmitted },
      undefined,
      true,
    );
  const onServer = () => company().find('formSubmissions', formSubmissionID);

  test.each([
    ['a draft', () => save(false)],
    ['a change', () => FormSubmission.changeEntity(formSubmissionID, { deleted: 1 })],
  ])('that was submitted is not undone by %s that arrives late', async (_, edit) => {
    await save(false);
    await pending(0);
    // The edit's request is given up and stays somewhere on the way. Only the submission gets through.
    const send = fetch;
    let arrive: (() => Promise<Response>) | undefined;
    const network = jest.spyOn(globalThis, 'fetch').mockImplementation((address, options) => {
      if (String(options?.body).includes('"isSubmitted":true')) return send(address, options);
      arrive ??= () => send(address, options);
      return Promise.reject(new Error('given up'));
    });
    await edit();
    await until(() => arrive);
    await save(true);
    await until(() => onServer()?.isSubmitted);

    expect(await (await arrive!()).json()).toMatchObject({ results: [{ state: 'taken' }] });
    network.mockRestore();
    await pending(0);
    expect(onServer()).toMatchObject({ isSubmitted: true, deleted: false });
  });

  test('saved after a new start with an empty queue and the clock set back still counts as the newer one', async () => {
    await save(false);
    await pending(0);
    await Korvane.logout();
    await signIn('tech@sample.test');
    await signIn('admin@sample.test', tenants.plant);
    const { now } = Date;
    jest.spyOn(Date, 'now').mockImplementation(() => now() - 600_000);
    await save(true);
    await pending(0);
    expect(onServer()).toMatchObject({ isSubmitted: true });
  });
});
