/*
 * Replays edits in which two people change the same row, and checks what is stored and what is
 * queued for the server. A row is saved and read as the person saw it, the office's change is
 * stored over it, and the person's edit is then saved against the older reading. The result must
 * keep changes that don't touch each other, but take columns that hold only together from one
 * person. The queued patches come from the database service as JSON text, so the tests also fix
 * the shape of that text.
 */
import { databaseService } from '@/platform/database';
import { withDatabase } from '@/testing/withDatabase';
import type { AnyRow } from './conversions';
import { tables } from './registry';
import { serverTime } from './serverTime';

// The table below looks at the first queued patch, so each case counts on a queue that holds none
// from the case before.
withDatabase();

type Name =
  | 'Timers'
  | 'Jobs'
  | 'AssignmentCollections'
  | 'Assignments'
  | 'Asset'
  | 'Tasks'
  | 'ComponentTasks'
  | 'ProgramComponentTasks'
  | 'PurchaseOrderRequests'
  | 'CertificationInstancesTable';

/**
 * An hour of 6 May 2024, since months count from zero here. `day(8)` is eight o'clock by the clock
 * of the machine that runs the test.
 */
const day = (hour: number) => serverTime(new Date(2024, 4, 6, hour));
const timer = { start: day(8), end: day(12) };
const job = { clientID: 'alpha', description: 'Dig', name: 'Pump house', contactIDs: ['a'] };
const beta = { clientID: 'beta', contactIDs: ['b'] };
const week = { startDate: '2024-05-06', estimatedEndDate: '2024-05-08', runOverEndDate: '2024-05-08' };
/**
 * The two differ in type, unit and rate, but only `labor` has a quantity. An office change to
 * `travel` therefore leaves the stored quantity of 8 alone.
 */
const labor = { billAsTypeID: 'welder', billingUnitOfMeasureID: 'hours', rate: 80, quantity: 8 };
const travel = { billAsTypeID: 'travel', billingUnitOfMeasureID: 'days', rate: 200 };

// The four records of a case are the row as first stored, what the office changes, what the person
// changes, and what must come out. In the first case both read 8 to 12, the office moves it to 6
// to 10, and the person sets the end to 13. The result is 8 to 13: mixing both edits would give 6
// to 13, a span that nobody has seen.
test.each<[what: string, table: Name, read: AnyRow, office: AnyRow, person: AnyRow, expected: AnyRow]>([
  [
    'a time entry',
    'Timers',
    timer,
    { start: day(6), end: day(10) },
    { end: day(13) },
    { ...timer, end: day(13) },
  ],
  [
    'the days of a job',
    'Jobs',
    week,
    { startDate: '2024-05-13', estimatedEndDate: '2024-05-15', runOverEndDate: '2024-05-15' },
    { estimatedEndDate: '2024-05-09', runOverEndDate: '2024-05-09' },
    { startDate: '2024-05-06', estimatedEndDate: '2024-05-09', runOverEndDate: '2024-05-09' },
  ],
  [
    'a planned line item',
    'AssignmentCollections',
    { startDate: '2024-05-06', endDate: '2024-05-08' },
    { startDate: '2024-05-13', endDate: '2024-05-15' },
    { endDate: '2024-05-09' },
    { startDate: '2024-05-06', endDate: '2024-05-09' },
  ],
  [
    'a contact of the former client',
    'Jobs',
    job,
    beta,
    { contactIDs: ['a', 'c'] },
    { clientID: 'alpha', contactIDs: ['a', 'c'] },
  ],
  ['a client whose former contact is picked', 'Jobs', job, { contactIDs: ['a', 'c'] }, beta, beta],
  [
    'a contact beside a client who is spelt in other letters since',
    'Jobs',
    job,
    { clientID: 'ALPHA' },
    { contactIDs: ['a', 'c'] },
    { clientID: 'ALPHA', contactIDs: ['a', 'c'] },
  ],
  [
    'lists that two people add to',
    'Jobs',
    job,
    { contactIDs: ['a', 'c'] },
    { contactIDs: ['a', 'd'] },
    { clientID: 'alpha', contactIDs: ['a', 'c', 'd'] },
  ],
  ['a quantity', 'Assignments', labor, travel, { quantity: 6 }, { ...labor, quantity: 6 }],
  ['what it is worth', 'Assignments', labor, { quantity: 9 }, travel, { ...travel, quantity: 8 }],
  [
    'a model',
    'Asset',
    { assetMakeID: 'cat', assetModelID: '320' },
    { assetMakeID: 'komatsu', assetModelID: null },
    { assetModelID: '330' },
    { assetMakeID: 'cat', assetModelID: '330' },
  ],
  [
    'a column of another board',
    'Tasks',
    { boardID: 'shop', boardColumnID: 'new' },
    { boardID: 'field', boardColumnID: 'open' },
    { boardColumnID: 'done' },
    { boardID: 'shop', boardColumnID: 'done' },
  ],
  ...(['ComponentTasks', 'ProgramComponentTasks'] as const).map(
    (table): [string, Name, AnyRow, AnyRow, AnyRow, AnyRow] => [
      `how much grease one of the ${table} takes`,
      table,
      { volumePerPoint: 2, unitOfMeasureID: 'ounces' },
      { volumePerPoint: 400, unitOfMeasureID: 'grams' },
      { volumePerPoint: 3 },
      { volumePerPoint: 3, unitOfMeasureID: 'ounces' },
    ],
  ),
  [
    'the job that a part is for',
    'PurchaseOrderRequests',
    { entityTypeID: 1, associatedEntityTypeID: 'job' },
    { entityTypeID: 2, associatedEntityTypeID: 'task' },
    { associatedEntityTypeID: 'other job' },
    { entityTypeID: 1, associatedEntityTypeID: 'other job' },
  ],
  [
    'a planned machine with its class',
    'AssignmentCollections',
    { assetID: 'crane', assetClassID: 'lifting' },
    { assetID: 'digger', assetClassID: 'earth' },
    { assetID: 'hoist' },
    { assetID: 'hoist', assetClassID: 'lifting' },
  ],
  [
    'how long a certificate holds',
    'CertificationInstancesTable',
    { certifiedOn: '2024-05-06', expiresOn: '2026-05-06' },
    { certifiedOn: '2024-05-08', expiresOn: '2026-05-08' },
    { expiresOn: '2025-05-06' },
    { certifiedOn: '2024-05-06', expiresOn: '2025-05-06' },
  ],
])('%s is as one of two people saw it', async (_, name, read, office, person, expected) => {
  // The cast gives all these tables one type, so that a single body can serve every case.
  const table = tables[name] as unknown as typeof tables.Jobs;
  const key = table.type.primaryKey;
  await table.saveEntityLocally({ [key]: 'row', ...read });
  // Must be read before the office's change is stored. `saveEdited` gets it beside the edited
  // copy, and the difference between the two is what the person changed.
  const base = (await table.getEntity('row'))!;
  await table.saveEntityLocally({ ...base, ...office });
  const saved = await table.saveEdited(base, { ...base, ...person });
  // The expected values are in the form that the table gives a row for the server. Other columns
  // of the row may differ, since only the named ones are compared.
  const server = table.modifyPatchContent({ ...saved });
  expect(server).toMatchObject(expected);

  // Who hasn't the office's change yet sends what he saw beside his own.
  const { patches } = await databaseService.getPostables();
  // The first patch has to be the person's, so the two plain saves above must not queue one of
  // their own.
  const { patch, together } = JSON.parse(String(patches[0]!.changes));
  // `seen` holds columns that the person left as they were but that belong to the changed ones.
  // The changes are spread last and win. For the time entry, a seen start of 8 and a changed end
  // of 13 make up the whole span.
  expect({ ...together?.seen, ...patch.changes }).toMatchObject(expected);
});

test('a corrected description leaves a job with the client that the office has named meanwhile, and is in its name', async () => {
  const { Client, Jobs } = tables;
  await Client.saveEntitiesLocally(['Alpha', 'Beta'].map((name) => ({ clientID: name.toLowerCase(), name })));
  // Gives the changed columns of the patch that the person's edit has queued. Every call writes
  // the same row anew, and the patches of earlier calls may still be queued, hence the last one is
  // taken.
  const edit = async (name: string, office: AnyRow, person: AnyRow) => {
    await Jobs.saveEntityLocally({ jobID: 'row', ...job, name, locationIDs: ['x'] });
    const base = (await Jobs.getEntity('row'))!;
    await Jobs.saveEntityLocally({ ...base, ...office });
    await Jobs.saveEdited(base, { ...base, ...person });
    const { patches } = await databaseService.getPostables();
    const { patch, together } = JSON.parse(String(patches.at(-1)!.changes));
    // Nothing may go along as seen: the former client would otherwise be sent beside the new
    // description.
    expect(together).toBeUndefined();
    return patch.changes;
  };
  const description = 'Dig deeper';
  // The stored name is made of client and description, so it follows the new description, with the
  // client that the office has set: Beta, not Alpha.
  expect(await edit('Alpha-Dig', { ...beta, name: 'Beta-Dig' }, { description })).toEqual({
    description,
    name: 'Beta-Dig deeper',
  });
  // This name isn't put together from client and description, so a new description leaves it
  // alone.
  expect(await edit('Pump house', {}, { description })).toEqual({ description });
  // The office has changed the client but not the name. An edit of the locations alone must not
  // send a name that the person didn't touch.
  expect(await edit('Alpha-Dig', beta, { locationIDs: ['x', 'y'] })).toEqual({ locationIDs: ['x', 'y'] });
  // The name is cut, here to 128 characters: 6 for `Alpha-` and 122 of the 200 letters.
  expect(await edit('Alpha-Dig', {}, { description: 'x'.repeat(200) })).toMatchObject({
    name: `Alpha-${'x'.repeat(122)}`,
  });
});

test("what the server has filled in beside a time isn't taken back with a corrected one", async () => {
  for (const table of [tables.Timers, tables.Assignments] as unknown as (typeof tables.Timers)[]) {
    const key = table.type.primaryKey;
    await table.saveEntityLocally({ [key]: 'row', ...timer });
    await table.changeEntity('row', { end: day(13) });
    const { patches } = await databaseService.getPostables();
    const { patch, together } = JSON.parse(String(patches.at(-1)!.changes));
    // An exact comparison: any further column in the patch, changed or seen, would fail it.
    expect([patch.changes, together.seen]).toEqual([{ end: day(13) }, { start: day(8) }]);
  }
});

test("a name of today that an editor shows in place of the stored text is nobody's change", async () => {
  const { Asset, AssignmentCollections, BillAsTypes } = tables;
  await BillAsTypes.saveEntityLocally({ billAsTypeID: 'welder', name: 'Welding' });
  // The row keeps the text `Welder`, while the type it points to is called `Welding` by now.
  await AssignmentCollections.saveEntityLocally({
    ...labor,
    assignmentCollectionID: 'line',
    jobID: 'job',
    billAsTypeDisplay: 'Welder',
    cancelled: 0,
  });
  const [view] = await AssignmentCollections.getAssignmentCollectionsByJob('job');
  // The line as the editor got it, before the rate changes to 90. The edit below still carries the
  // old rate of 80, which must not count as the person's change.
  const line = { ...view! };
  await AssignmentCollections.changeEntity('line', { rate: 90 });
  expect(await AssignmentCollections.saveEdited(line, { ...line, quantity: 6 })).toMatchObject({
    rate: 90,
    quantity: 6,
    billAsTypeDisplay: 'Welder',
  });

  await Asset.saveEntityLocally({ assetID: 'loader', make: 'Cat' });
  const asset = (await Asset.getAssetData('loader'))!;
  // Only the model differs from what was read, so the stored make has to stay, whatever make the
  // reading showed.
  expect(await Asset.saveEdited(asset, { ...asset, assetModelID: '330' })).toMatchObject({ make: 'Cat' });
});

test("contacts that come with another client replace the former one's, whatever the office has added to these", async () => {
  await tables.Jobs.saveEntityLocally({ jobID: 'row', ...job });
  await tables.Jobs.changeEntity('row', { contactIDs: ['a', 'c'] });
  await tables.Jobs.changeEntity('row', beta);
  const { patches } = await databaseService.getPostables();
  const lists = patches.map(({ changes }) => JSON.parse(String(changes)).lists);
  // The first edit keeps the client, so it travels as one added contact. The second brings another
  // client, and its list goes whole. Sent as additions and removals, it would leave a contact that
  // the office has meanwhile added for the former client.
  expect(lists).toEqual([{ contactIDs: { added: ['c'], removed: [] } }, undefined]);
});
