/*
 * Follows signed hours from the phone to the office: what is submitted with the ticket, what waits
 * until it is over, and what stays behind because the office's row differs by then. A dev server's
 * company object plays the office and starts with the same rows as the local tables. A ticket is
 * signed and saved locally, the pending writes drain once the server can be reached, and
 * settleSigned deals with hours that are still open. Where a test waits for countPending to reach
 * 0 before it calls settleSigned, the ticket has already gone out by then.
 */
import dayjs from 'dayjs';

import { APPROVED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { GlobalSettingActionTypes } from '@/app/store/globalSettings';
import { addSignatureImageActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import type { LaborEntry } from '@/app/widgets/lineitems/records';
import type { Company } from '@/devserver/Company';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { settleSigned } from '@/KorvaneLib/server/signedTickets';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { at, storeJobWork } from '@/testing/jobWork';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { currentDraft, fillDraft, takeEditedTimers } from './draft';
import { saveServiceTicket } from './saveServiceTicket';

let server: DevServer;
let company: Company;

/** The job stands here and at the office. Bob's 8 to 12 are open there, Ann's are approved. */
beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
  company = server.company(tenants.plant);
  store.dispatch({
    type: GlobalSettingActionTypes.SET_AUTO_SUBMIT_TIMER_ST_SETTING_ACTION,
    payload: { globalSettingID: 'auto', settingID: 'auto', value: true, deleted: false },
  });
  await storeJobWork();
  const lists = {
    jobs: [tables.Jobs, 'job'],
    employees: [tables.Employee, 'ann', 'bob'],
    assignments: [tables.Assignments, 'weld'],
    timers: [tables.Timers, "ann's", "bob's"],
    timerAssociations: [tables.TimerAssociations, "ann's", "bob's"],
  } as const;
  // Reads each row back from the local table and passes it through modifyPostContent, so both
  // sides start from the same data. The cast is for the types only: list runs through all five
  // names.
  for (const [list, [table, ...ids]] of Object.entries(lists))
    for (const id of ids)
      company.put(list as 'jobs', table.modifyPostContent((await table.getEntity(id)) as AnyRow));
});
afterEach(() => closeTestServer(server));

async function sign(): Promise<void> {
  fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['weld']));
  store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo='));
  await saveServiceTicket(currentDraft());
}

const inMinutes = (minutes: number) => serverTime(dayjs().add(minutes, 'minute').toDate());
const bob = () => company.find('timers', "bob's")!;

test('the hours that a customer has signed for go in with the ticket', async () => {
  // An end half an hour ahead still goes in with the ticket; the next test shows that one three
  // hours ahead doesn't.
  const end = inMinutes(30);
  await tables.Timers.changeEntity("bob's", { start: inMinutes(-60), end });
  await sign();
  await until(() => bob().status === SUBMITTED);
  expect(company.find('timers', "ann's")).toMatchObject({ status: APPROVED });
  expect(currentAlert()).toBeNull();
});

test('hours that end later go in once they are over', async () => {
  await tables.Timers.changeEntity("bob's", { start: inMinutes(-60), end: inMinutes(180) });
  await sign();
  await until(async () => (await Database.countPending()) === 0);
  await settleSigned();
  expect(bob()).toMatchObject({ status: UNSUBMITTED });
  const now = Date.now();
  // Four hours on, the end at 180 minutes has passed by an hour, and the same call now submits
  // what it left open before.
  jest.spyOn(Date, 'now').mockImplementation(() => now + 4 * 60 * 60 * 1000);
  await settleSigned();
  jest.restoreAllMocks();
  await until(() => bob().status === SUBMITTED);
  expect(currentAlert()).toBeNull();
});

// The last column is the alert that is expected, and null means that none may come. The overlap is
// a copy of Bob's row under another ID, so both cover the same hours.
test.each<[string, () => unknown, RegExp | null]>([
  ['were changed since', () => company.change('timers', "bob's", { end: at(11) }), /Bob Lee.*: Changed/],
  [
    'overlap others',
    () => company.put('timers', { ...bob(), timerID: 'elsewhere' }),
    /Bob Lee.*: Conflicting Timer/,
  ],
  ['are gone since', () => company.change('timers', "bob's", { deleted: true }), null],
])('hours that %s stay behind, and who had them signed reads so', async (_, meanwhile, message) => {
  // Signing offline holds the ticket back in the queue, so the office's row changes after the
  // signature but before the ticket arrives.
  forceReachable(false);
  await sign();
  meanwhile();
  // Copied after the office's change, so the comparison at the end shows that the signed hours
  // overwrote none of it.
  const before = { ...bob() };
  forceReachable(true);
  await until(async () => (await Database.countPending()) === 0);
  // Deleted hours raise no alert that could be waited for, so settling is run directly before the
  // check for null.
  if (message) await until(() => currentAlert());
  else await settleSigned();
  expect(currentAlert()?.message ?? null).toEqual(message && expect.stringMatching(message));
  if (message) answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
  // Settling once more after the answer must not bring the same alert back.
  await settleSigned();
  expect(currentAlert()).toBeNull();
  expect(bob()).toEqual(before);
});

test('who has corrected hours on a ticket that were submitted meanwhile is asked once', async () => {
  forceReachable(false);
  fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['weld']));
  const [{ lineItem, timers = [] }] = currentDraft().laborAndEquipAssignment as [LaborEntry];
  const timer = timers.find(({ timerID }) => timerID === "bob's")!;
  // The draft now ends Bob's hours at 10 while the office still has 12, so the two disagree when
  // the ticket arrives.
  takeEditedTimers(lineItem, timer, [{ ...timer, end: at(10) }]);
  store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo='));
  await saveServiceTicket(currentDraft());
  company.change('timers', "bob's", { status: SUBMITTED, updatedOn: new Date().toISOString() });
  forceReachable(true);
  await until(() => currentAlert());
  // The class [^] also matches line breaks, so the differing end may stand on a later line of the
  // message than the reason.
  expect(currentAlert()!.message).toMatch(/submitted in the meantime[^]*End:/);
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  await settleSigned();
  expect(currentAlert()).toBeNull();
  // Discarding drops the 10 of the draft and leaves the office's 12. Both sides are turned into
  // dates so that moments are compared, not the way they are written.
  expect(new Date(String(bob().end))).toEqual(new Date(at(12)));
});
