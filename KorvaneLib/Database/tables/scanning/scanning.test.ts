/*
 * Tests how codes are looked up and linked, and how a scan counts as presence, against a real
 * database file that is made anew for each test. Seeded rows go in through saveData, while changes
 * under test go through the linking methods and are then looked for in the posts and patches
 * waiting to be sent. Tests that raise a question start the call without awaiting it, answer the
 * alert, and only then await the result.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';

const { Identifiers, PresenceAction } = tables;
const ownID = '0b6f6d7e-3c1f-4c7a-9d5e-111111111111';

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'scanning.db' });
  await tables.Products.saveData([{ productID: 'filter', name: 'Filter 10%' }]);
  // The three rows cover a code linked to a part, a code linked to nothing, and a row that has no
  // code yet but does have print data that a later link must not lose.
  await Identifiers.saveData([
    { identifierID: '1', code: 'abc-É', entityID: 'filter', entityTypeID: 1870 },
    { identifierID: '2', code: 'free' },
    { identifierID: ownID, lastPrintedOn: '2024-01-01', isPublic: 1 },
  ]);
});
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'scanning.db' });
});

/** Waits for the question and presses one of its buttons. */
async function answer(button: string) {
  // Looks again every 5 ms until the alert is there. The call that raises it must still be
  // pending: awaiting it first would wait forever for an answer.
  while (!currentAlert()) await new Promise((resolve) => setTimeout(resolve, 5));
  const alert = currentAlert()!;
  // A button text that the alert doesn't have is answered with null, as if no button was pressed.
  answerAlert(alert, alert.buttons.find(({ text }) => text === button) ?? null);
  return alert.message;
}

test('a code is found in any letter case, whole or by its last piece, when it is linked', async () => {
  const found = async (code: string) => (await Identifiers.getIdentifierByCode(code))?.identifierID;
  expect(await found('ABC-É')).toBe('1');
  expect(await found('https://codes.test/x/ABC-É')).toBe('1');
  // This row exists, but it has no entity, so it doesn't count as a find. The code below ends in a
  // slash and leaves no last piece to look for.
  expect(await found('free')).toBeUndefined();
  expect(await found('x/')).toBeUndefined();
});

test('of several links of one code, made on phones without a signal, the latest counts everywhere', async () => {
  const link = (entityID: string, updatedOn: string) => ({
    ...{ identifierID: entityID, entityID, updatedOn, code: 'twice', entityTypeID: 150 },
  });
  // In UTC the pump's link was made at 08:00 and the fan's at 09:00 on the same day. Compared as
  // text, the pump's 10:00 would wrongly win, so the times have to be compared as moments.
  await Identifiers.saveData([
    link('press', '2026-03-01T12:00:00+00:00'),
    link('fan', '2026-03-02T09:00:00+00:00'),
    link('pump', '2026-03-02T10:00:00+02:00'),
  ]);
  expect(await Identifiers.getIdentifierByCode('Twice')).toMatchObject({ entityID: 'fan' });
});

test("the code of a deleted part is free for another one, which keeps the code's own row", async () => {
  const code = `https://app.test/r2/${ownID}`;
  await tables.Products.saveData([{ productID: 'old', name: 'Old filter', deleted: 1 }]);
  // Overwrites the seeded row of the same id. The entity id is in capitals on purpose: the lookup
  // below answers with the spelling of the product itself.
  await Identifiers.saveData([{ identifierID: ownID, code, entityID: 'OLD', entityTypeID: 1870 }]);
  expect(await Identifiers.getIdentifierByCode(code)).toBeNull();
  // With true as second argument, a link to something deleted is found too; without it the code
  // counts as free.
  expect(await Identifiers.getIdentifierByCode(code, true)).toMatchObject({ entityID: 'old' });
  await Identifiers.linkCode(code, 'filter', 1870);
  expect(await Identifiers.getIdentifierByCode(code)).toMatchObject({
    identifierID: ownID,
    entityID: 'filter',
  });
});

test('whoever scans the label of a machine has been there, and not at the scrapped one that it was on before', async () => {
  await tables.Asset.saveData([{ assetID: 'scrapped', unitID: 'D', deleted: 1 }]);
  // The whole code leads to the scrapped machine and has the later date, while the last piece
  // leads to the pump. The pump still has to win, so being live weighs more than both the date and
  // the fuller match.
  await Identifiers.saveData([
    { identifierID: 'now', code: 'label', entityID: 'pump', entityTypeID: 150, updatedOn: '2026-03-01' },
    {
      identifierID: 'then',
      code: 'x/label',
      entityID: 'scrapped',
      entityTypeID: 150,
      updatedOn: '2026-03-02',
    },
  ]);
  expect(await Identifiers.getIdentifierByCode('x/label')).toMatchObject({ entityID: 'pump' });
  // Letting deleted ones in doesn't change the answer as long as there is a live one.
  expect(await Identifiers.getIdentifierByCode('x/label', true)).toMatchObject({ entityID: 'pump' });
});

test('linking asks before it takes a code away from something else', async () => {
  const link = (code: string) => Identifiers.createIdentifierFromScannedCode('pump', 150, code);

  // Not awaited here, since the promise settles only after the alert is answered.
  const cancelled = link('ABC-É');
  expect(await answer('CANCEL')).toContain('(Part: Filter 10%)');
  expect(await cancelled).toBeNull();

  // The same question comes again, which shows that cancelling left the code with the part.
  const changed = link('ABC-É');
  await answer('Change');
  expect(await changed).toMatchObject({ identifierID: '1', entityID: 'pump', entityTypeID: 150 });

  // The code is on the pump by now, so there is nothing to change: the alert only offers OK and
  // the result is null.
  const again = link('ABC-É');
  await answer('OK');
  expect(await again).toBeNull();
  const { patches } = await databaseService.getPostables();
  // Of the three attempts only the confirmed change is waiting to be sent.
  expect(patches).toHaveLength(1);
});

test("one of the app's own codes keeps its row, and an unknown one gets a new row", async () => {
  const own = `https://app.test/r2/${ownID}`;
  expect(await Identifiers.createIdentifierFromScannedCode('pump', 150, own)).toMatchObject({ code: own });
  // The link is added to the seeded row, whose print date and public flag stay as they were.
  expect(await Identifiers.getEntity(ownID)).toMatchObject({
    entityID: 'pump',
    lastPrintedOn: '2024-01-01',
    isPublic: 1,
  });
  // Cutting one character leaves 35 of the 36 that an id has, so the last piece is no id and the
  // code gets a new row with an id of its own.
  const short = `https://app.test/r2/${ownID.slice(1)}`;
  const unknown = await Identifiers.createIdentifierFromScannedCode('pump', 150, short);
  expect(unknown?.identifierID).toHaveLength(36);
  const { posts, patches } = await databaseService.getPostables();
  // The new row is the one post, and the link on the existing row is the one patch.
  expect([posts.length, patches.length]).toEqual([1, 1]);
});

test('of a label that only the server knows, the phone sends the link, and what it took to be there', async () => {
  // A well-formed id that has no row in this database.
  const newID = ownID.replace('0b', '0c');
  await Identifiers.linkCode(`https://app.test/r2/${newID}`, 'pump', 150);
  expect(await Identifiers.getEntity(newID)).toMatchObject({ entityID: 'pump', entityTypeID: 150 });
  const { posts, patches } = await databaseService.getPostables();
  // The row is posted without its link and marked ifMissing. The link follows as a patch that also
  // tells which value it replaced, here null.
  expect(JSON.parse(String(posts[0]!.postBody))).toMatchObject({
    ifMissing: true,
    identifiers: [{ identifierID: newID, entityID: null }],
  });
  expect(JSON.parse(String(patches[0]!.changes))).toMatchObject({
    patch: { changes: { entityID: 'pump', entityTypeID: 150 } },
    replaces: { entityID: null },
  });
});

test('a scan proves for eight hours that its user was there', async () => {
  // The scan spells the asset in capitals and the query asks in small letters, so this also covers
  // the comparison without case.
  const identifier = { identifierID: '1', entityID: 'PUMP', entityTypeID: 150 };
  await PresenceAction.createPresenceActionRecordFromScan('ann', identifier);
  const [scan] = await PresenceAction.getRecentPresenceActionsByAssets(['pump', 'other'], 'ann');
  expect(scan).toMatchObject({ presenceActionType: 1, identifierID: '1', createdByID: 'ann' });
  expect(await PresenceAction.getRecentPresenceActionsByAssets(['pump'], 'bob')).toEqual([]);
  // No assets at all must give an empty list and not an error in the query.
  expect(await PresenceAction.getRecentPresenceActionsByAssets([], 'ann')).toEqual([]);

  // One second past the eight hours. Spreading the scan keeps its id, so the save ages the same
  // row and leaves no recent one beside it.
  const createdOn = new Date(Date.now() - 8 * 3_600_000 - 1000).toISOString();
  await PresenceAction.saveData([{ ...scan, createdOn }]);
  expect(await PresenceAction.getRecentPresenceActionsByAssets(['pump'], 'ann')).toEqual([]);
});
