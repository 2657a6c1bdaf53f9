/*
 * Checks that records which touch the same row reach the server in an order that loses nothing,
 * though they were saved without a signal and one of them may be refused. Each test begins signed
 * in but unreachable, so edits pile up on the phone; then the connection returns, the pending
 * count falls to 0, and the rows at the server are compared. The later tests let a colleague
 * change the same row at the server meanwhile.
 */
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { forceReachable } from '@/platform/reachability';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import Korvane from './Korvane';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
  // Only after the sign-in, which needs the server.
  forceReachable(false);
});

afterEach(() => closeTestServer(server));

const company = () => server.company(tenants.plant);
const id = 'shared';

/** A signed ticket, which completes a line item. */
async function bill(): Promise<void> {
  const ticket = { ...(await tables.ServiceTickets.getNewRecord()), jobID: 'job' };
  // Item and ticket are saved in one transaction, so neither can be left on the phone without the
  // other.
  await inTransaction(async ({ Assignments, ServiceTickets }) => {
    const item = await Assignments.getEntity(id);
    const { serviceTicketID } = ticket;
    await Assignments.saveEntitiesLocally([{ ...item, serviceTicketID, completed: true }]);
    await ServiceTickets.saveEntity(ticket);
  });
}

/** A submitted form in which somebody has looked over an asset. */
async function review(description: string): Promise<void> {
  const form = {
    ...(await tables.FormSubmission.getNewRecord()),
    formSubmissionID: 'form',
    isSubmitted: true,
  };
  await inTransaction(async ({ Asset, FormItem, FormSubmission }) => {
    const profile = { ...(await Asset.getEntity(id)), description };
    // The form carries its own copy of the asset, as text within text. It shows the asset as it
    // was at the review, so it must reach the server after older changes and before newer ones.
    const entityAsJson = JSON.stringify(profile);
    const formItemRelatedEntityValues = JSON.stringify([{ entityID: id, entityTypeID: 150, entityAsJson }]);
    await FormItem.saveEntitiesLocally([
      { formItemID: 'answer', formSubmissionID: 'form', formItemRelatedEntityValues },
    ]);
    await Asset.saveEntityLocally(profile);
    await FormSubmission.saveEntity(form, undefined, true);
  });
}

const newItem = async () =>
  tables.Assignments.saveEntity({ ...(await tables.Assignments.getNewRecord()), assignmentID: id });
const newAsset = async () =>
  tables.Asset.saveEntity({ ...(await tables.Asset.getNewRecord()), assetID: id, description: 'New' });
/**
 * Sets `completed` to false on purpose: if this arrived after the ticket, it would undo the
 * completion that the case expects.
 */
const changeItem = () => tables.Assignments.changeEntity(id, { completed: false, quantity: 2 });
const noteItem = () => tables.Assignments.changeEntity(id, { specialInstructions: 'Mind the step' });
/**
 * Returns a function, so the change is made when its turn comes and not while the table of cases
 * is built.
 */
const describe = (description: string) => () => tables.Asset.changeEntity(id, { description });

// Each record has the whole row, or a part of it, as it was when it was saved.
test.each([
  ['a ticket waits for its new line item', 'Assignments', [newItem, bill], { completed: true }],
  ['and for the changes of it', 'Assignments', [newItem, changeItem, bill], { completed: true, quantity: 2 }],
  [
    'what is changed later waits for the ticket',
    'ServiceTickets',
    [newItem, bill, noteItem],
    { completed: true, specialInstructions: 'Mind the step' },
  ],
  [
    'a form waits for the asset that it reviews',
    'Asset',
    [newAsset, () => review('Seen')],
    { description: 'Seen' },
  ],
  [
    'and for the changes of it, refused or not',
    'Nothing',
    [newAsset, describe('Old'), () => review('Seen')],
    { description: 'Seen' },
  ],
  [
    'what is changed later waits for the form',
    'FormSubmission',
    [newAsset, () => review('Seen'), describe('Newest')],
    { description: 'Newest' },
  ],
])('%s', async (_, entityType, edits, expected) => {
  server.faults.add({ kind: 'refuse', entityType });
  for (const edit of edits) await edit();
  forceReachable(true);
  await until(async () => (await Database.countPending()) === 0);
  // A case creates either the line item or the asset under this id, so the first one found is the
  // one meant.
  expect(company().find('assignments', id) ?? company().find('assets', id)).toMatchObject(expected);
});

test('parts that somebody has moved to another place meanwhile are not reserved at the old one', async () => {
  const [place, other] = company()
    .rows('stockroomParts')
    .map(({ stockroomPartID }) => String(stockroomPartID));
  // The check-out has to be at the server, and the stock on the phone, before the signal goes;
  // otherwise there would be nothing for a colleague to move.
  forceReachable(true);
  const checkOut = { ...(await tables.AssociatedProducts.getNewRecord()), stockroomPartID: place! };
  await tables.AssociatedProducts.saveEntity(checkOut);
  await until(async () => (await Database.countPending()) === 0);
  await Korvane.getData('stockroomParts', false);

  forceReachable(false);
  await tables.AssociatedProducts.changeEntity(checkOut.associatedProductID!, { taken: 2 });
  // Reserves at the old place, the only one that the phone knows of. The next line moves the parts
  // at the server.
  await tables.StockroomPartTable.adjustStock(place!, { reserved: 2 });
  company().change('associatedProducts', checkOut.associatedProductID, { stockroomPartID: other });
  forceReachable(true);
  await Korvane.getData('stockroomParts', true);
  // The server's own number is the measure, so the 2 that the phone has noted must not stay on top
  // of it.
  const { reserved } = company().find('stockroomParts', place)!;
  expect(await tables.StockroomPartTable.getEntity(place!)).toMatchObject({ reserved });
});

// In the first case 30800 is a slip, corrected to 3080, and the colleague's 3130 is the highest
// true reading. In the second, 3150 is above 3130 and wins. Since the server keeps a higher meter,
// a 30800 that got there would hide both others.
test.each([
  ['30800', '3080', '3130'],
  ['3080', '3150', '3150'],
])(
  "of readings %s and %s without a signal, the wrong one doesn't hide a colleague's",
  async (first, second, after) => {
    company().put('assets', { assetID: id, hours: '3000', deleted: false });
    await tables.Asset.saveEntityLocally({ assetID: id, hours: '3000' });
    await tables.Asset.changeEntity(id, { hours: first, description: 'Digger' });
    await tables.Asset.changeEntity(id, { hours: second });
    company().change('assets', id, { hours: '3130' });
    forceReachable(true);
    await until(async () => (await Database.countPending()) === 0);
    // The description was saved together with the first reading, so it must arrive even where that
    // reading is dropped.
    expect(company().find('assets', id)).toMatchObject({ hours: after, description: 'Digger' });
  },
);
