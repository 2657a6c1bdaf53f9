/*
 * These tests run the local tables against a database file made for each test, and check both the
 * stored rows and the records queued for the server. An edit goes through `tables.Asset` or
 * another table, which writes the row and its POST or PATCH record in one transaction; `queue`
 * then reads those records back with their JSON parsed. `newAsset` saves through the same path, so
 * it leaves one creation record behind, which the counts of posts include. Later tests cover
 * values that need converting, writes that overlap, and when subscribers hear of a change.
 */
import { firstValueFrom, skip } from 'rxjs';

import { databaseService } from '@/platform/database';
import { deepCopy } from './lists';
import { inTransaction, tables } from './registry';

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'table.db' }));
// Several tests count all queued records, so none may be left over from the test before.
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'table.db' });
});

/**
 * Gives the object that was passed to the save, not the row read back: it carries the new
 * `modDate`, and keys that are no column stay on it.
 */
async function newAsset(values: object = {}) {
  const asset = await tables.Asset.getNewRecord();
  Object.assign(asset, { unitID: '42', description: 'Pump', fileIDs: ['a'] }, values);
  await tables.Asset.saveEntity(asset);
  return asset;
}

async function queue() {
  const { posts, patches } = await databaseService.getPostables();
  return {
    posts: posts.map((post) => ({ ...post, body: JSON.parse(String(post.postBody)) })),
    patches: patches.map((patch) => ({
      ...patch,
      patchID: patch.patchID,
      changes: JSON.parse(String(patch.changes)).patch.changes,
    })),
  };
}

test('a new row goes out with its whole body, later saves with what they changed', async () => {
  const asset = await newAsset({ onlyForTheScreen: true });
  const { posts } = await queue();
  expect(posts).toHaveLength(1);
  expect(posts[0]).toMatchObject({ postID: asset.assetID, entityID: asset.assetID, entityType: 'Asset' });
  // `ifMissing` would stand here as well if the row had come through `saveNewEntities`.
  expect(Object.keys(posts[0]!.body)).toEqual(['id', 'type', 'createdOn', 'assets']);
  expect(posts[0]!.body.assets[0]).toMatchObject({ unitID: '42', deleted: false, fileIDs: ['a'] });
  // The body is built from the row as read back from the table, so a key without a column is
  // already lost there.
  expect(posts[0]!.body.assets[0]).not.toHaveProperty('modDate');
  expect(posts[0]!.body.assets[0]).not.toHaveProperty('onlyForTheScreen');

  // Both saves spread the same `asset`, but each is compared with the row stored by then. The
  // second therefore leaves the description out, and sends `deleted` going from 1 to '0' as false
  // and the list going from a, b to a, given as JSON text, as an array.
  await tables.Asset.saveEntity({ ...asset, description: 'Pump "B"', deleted: 1, fileIDs: ['a', 'b'] });
  await tables.Asset.saveEntity({
    ...asset,
    description: 'Pump "B"',
    deleted: '0' as never,
    fileIDs: '["a"]',
  });
  const { patches } = await queue();
  // The stamp is among them where a second has passed since the row was made.
  expect(patches.map(({ changes: { updatedOn, ...changes } }) => changes)).toEqual([
    { description: 'Pump "B"', deleted: true, fileIDs: ['a', 'b'] },
    { deleted: false, fileIDs: ['a'] },
  ]);
  // These `fileIDs` belong to the patch record, which starts with none; those of the asset are in
  // `changes`.
  expect(patches[0]).toMatchObject({
    entityIDName: 'assetID',
    retryCount: 0,
    fileIDs: '[]',
    isFileDelete: 0,
  });
  // An id is the save time, an underscore and a random UUID. Two saves may fall into one
  // millisecond, so the order holds only because `nextSaveTime` gives the second a later time;
  // with equal times the random part would decide.
  expect(String(patches[0]!.patchID) < String(patches[1]!.patchID)).toBe(true);
});

test('a row and its record are stored together or not at all', async () => {
  const asset = await newAsset();
  // The patch is saved after the row has been replaced, so this failure comes when only a rollback
  // can bring 'Pump' back. The mock reaches the transaction's own PATCH table because that one has
  // the outer table as its prototype.
  const save = jest.spyOn(tables.PATCH, 'saveEntityLocally').mockRejectedValue(new Error('disk full'));
  await expect(tables.Asset.saveEntity({ ...asset, description: 'lost?' })).rejects.toThrow('disk full');
  save.mockRestore();
  expect(await tables.Asset.getEntity(asset.assetID)).toMatchObject({ description: 'Pump' });

  const other = await tables.Asset.getNewRecord();
  await expect(
    inTransaction(async ({ Asset, AssetSections }) => {
      await Asset.saveEntity(other);
      await AssetSections.saveEntityLocally(await AssetSections.getNewRecord());
      expect(await Asset.getEntity(other.assetID)).not.toBeNull();
      throw new Error('changed my mind');
    }),
  ).rejects.toThrow('changed my mind');
  expect(await tables.Asset.getEntity(other.assetID)).toBeNull();
  // The one creation left is that of the first asset; the record of `other` went with its row.
  expect((await queue()).posts).toHaveLength(1);
});

test('a table that cannot send changes refuses to change a stored row', async () => {
  const client = await tables.Client.getNewRecord();
  // Creating needs no patch. The second save finds the stored row and takes the path for changes,
  // which throws before it writes.
  await tables.Client.saveEntity(client);
  await expect(tables.Client.saveEntity({ ...client, name: 'x' })).rejects.toThrow(
    'Table not setup for patching: missing patchID or patchType',
  );
});

test('an edit screen saves only what its user changed', async () => {
  const asset = await newAsset({ hours: '100', healthScore: 5, assetImageID: 'old' });
  const base = (await tables.Asset.getEntity(asset.assetID))!;
  const edited = deepCopy(base);
  // These two stand for colleagues who save while the screen is open. The function form is given
  // the stored row, so hours go from 250 to 251, not from the 100 that the screen has read.
  await tables.Asset.changeEntity(base.assetID!, { hours: '250', assetImageID: 'new' });
  await tables.Asset.changeEntity(base.assetID!, ({ hours }) => ({ hours: String(Number(hours) + 1) }));

  // Against `base` only the description and the picture differ: '5' equals 5, and hours are 100 on
  // both sides, so the stored 251 stays.
  const saved = await tables.Asset.saveEdited(base, {
    ...edited,
    description: 'New name',
    healthScore: '5' as never,
    assetImageID: null,
  });
  // The picture that was deleted is the old one.
  expect(saved).toMatchObject({ description: 'New name', hours: '251', assetImageID: 'new' });
  // Only a stamp differs, so nothing is written: five edits succeed up to here and below, but four
  // patches are queued.
  await tables.Asset.saveEdited(saved, { ...saved, updatedOn: 'later' });
  // An id in other letter case still finds its row and isn't a change, whereas 'tr-9' to 'TR-9' in
  // a text column is.
  const renumbered = { ...saved, unitID: 'TR-9', assetID: saved.assetID!.toUpperCase() };
  expect(await tables.Asset.saveEdited({ ...saved, unitID: 'tr-9' }, renumbered)).toMatchObject({
    unitID: 'TR-9',
  });
  expect((await queue()).patches.map((patch) => patch.changes)).toEqual([
    expect.objectContaining({ hours: '250' }),
    expect.objectContaining({ hours: '251' }),
    expect.objectContaining({ description: 'New name' }),
    { unitID: 'TR-9' },
  ]);
  await expect(tables.Asset.changeEntity('no such row', { hours: '1' })).rejects.toThrow('no row');
});

// The columns are the list as read, as edited, as stored meanwhile, and as expected. In the first
// case the user took away b and added mine, so b, c, theirs becomes c, theirs, mine; a stays gone,
// since the user only left it alone.
test.each([
  [
    'both added and took away',
    ['a', 'b', 'c'],
    ['a', 'c', 'mine'],
    ['b', 'c', 'theirs'],
    ['c', 'theirs', 'mine'],
  ],
  ['both added the same', ['a'], ['a', 'B'], ['a', 'b'], ['a', 'b']],
  ['a list that is no longer there', ['a'], ['b'], null, ['b']],
  ['nobody else changed it, so the order holds', ['a', 'b'], ['new', 'a'], ['a', 'b'], ['new', 'a']],
  [
    'lists of records',
    [{ id: 1 }, { id: 2 }],
    [{ id: 2 }],
    [{ id: 1 }, { id: 2 }, { id: 3 }],
    [{ id: 2 }, { id: 3 }],
  ],
])('a list is saved as what was done to it: %s', async (_, read, edited, stored, expected) => {
  const base = await newAsset({ fileIDs: read });
  await tables.Asset.changeEntity(base.assetID!, { fileIDs: stored });
  // The base has its list as JSON text and the edit as an array; both forms must compare as lists.
  const saved = await tables.Asset.saveEdited(
    { ...base, fileIDs: JSON.stringify(read) },
    { ...base, fileIDs: edited },
  );
  expect(JSON.parse(saved.fileIDs as string)).toEqual(expected);
});

test('one call serves an editor that creates and edits', async () => {
  const draft = { ...(await tables.Asset.getNewRecord()), unitID: '7' };
  // Without a base a copy of the whole draft is saved, and the row read back can serve as the base
  // of the next call.
  const created = await tables.Asset.saveEdited(undefined, draft);
  await tables.Asset.saveEdited(created, { ...created, description: 'Fan' });
  const { posts, patches } = await queue();
  expect(posts.map((post) => post.body.assets[0].unitID)).toEqual(['7']);
  expect(patches.map((patch) => patch.changes)).toEqual([{ description: 'Fan' }]);

  // @ts-expect-error Some columns are no row: all others would be emptied.
  void (() => tables.Asset.saveEntity({ assetID: created.assetID, unitID: '8' }));
  // @ts-expect-error The same where there may be no stored row to lay them over.
  void (() => tables.Asset.saveEdited(undefined, { assetID: created.assetID, unitID: '8' }));
});

test('a number in a text column is the text that is stored for it', async () => {
  const { assetID } = await newAsset({ hours: '1060' });
  // Equal to the stored '1060', so no patch. The same goes for 1060.5 in the third call, which
  // sends the unit alone.
  await tables.Asset.changeEntity(assetID!, { hours: 1060 as never });
  await tables.Asset.changeEntity(assetID!, { hours: 1060.5 as never });
  await tables.Asset.changeEntity(assetID!, { hours: 1060.5 as never, unitID: '43' });
  expect((await queue()).patches.map((patch) => patch.changes)).toEqual([
    { hours: 1060.5 },
    { unitID: '43' },
  ]);
});

test('a column for numbers takes nothing else, but what is stored there already passes', async () => {
  await expect(newAsset({ healthScore: '2,5' })).rejects.toThrow(
    'Asset.healthScore takes a number, not "2,5"',
  );
  // Puts the row in past the table's check and without a creation record, as the only way here to
  // have 'n/a' stored.
  await databaseService.mergeEntities({
    tableName: 'Asset',
    entities: [{ assetID: 'a', healthScore: 'n/a' }],
  });
  // A change is checked only in the columns that differ, so the old 'n/a' doesn't block it.
  await tables.Asset.changeEntity('a', { unitID: '43' });
  for (const healthScore of ['2,5', NaN]) {
    await expect(tables.Asset.changeEntity('a', { healthScore } as never)).rejects.toThrow('takes a number');
  }
  await tables.Asset.changeEntity('a', { healthScore: ' 2.5' as never });
  expect((await queue()).patches.map((patch) => patch.changes)).toEqual([
    { unitID: '43' },
    { healthScore: 2.5 },
  ]);
});

test.each([
  ['saveEntity', 'saving AssetSections'],
  ['saveEntityLocally', 'saveEntities AssetSections'],
] as const)(
  '%s around the transaction that waits for it fails, and others write on',
  async (save, place) => {
    const { AssetSections } = tables;
    const [asset, section] = [await tables.Asset.getNewRecord(), await AssetSections.getNewRecord()];
    let bystander: Promise<unknown> | undefined;
    const writeLater = () => setTimeout(() => (bystander = newAsset()));
    await expect(
      inTransaction(async ({ Asset }) => {
        await Asset.saveEntity(asset);
        writeLater();
        // This is the outer table, not the one handed to the callback: its write would wait for
        // the transaction to end, while the transaction waits for it. It has to fail instead of
        // hanging.
        await AssetSections[save](section);
      }),
    ).rejects.toThrow(`${place}: a transaction waits for this write`);
    await bystander;
    expect(await tables.Asset.getEntity(asset.assetID)).toBeNull();
    expect(await AssetSections.getEntity(section.assetSectionID)).toBeNull();
    // The bystander's creation; that of `asset` was rolled back.
    expect((await queue()).posts).toHaveLength(1);
  },
  30_000,
);

test('a flag that nobody has set is not sent, and an emptied number goes as none', async () => {
  await databaseService.mergeEntities({
    tableName: 'User',
    entities: [{ userID: 'u', email: 'old', licenceType: 2 }],
  });
  // Columns left out above hold no value, and flags among them must not turn up in the patch as
  // false.
  await tables.User.changeEntity('u', { email: 'new', licenceType: '' as never });
  expect((await queue()).patches.map((patch) => patch.changes)).toEqual([
    { email: 'new', licenceType: null },
  ]);
  expect(await tables.User.getEntity('u')).toMatchObject({ licenceType: null });
});

test('a form that arrives while it is edited does not undo the edit', async () => {
  const { FormSubmission } = tables;
  const fetched = { ...(await FormSubmission.getNewRecord()), name: 'fetched' };
  await FormSubmission.saveEntityLocally(fetched, true);
  // Either may come first. The fetched form is compared and written in one transaction, so the
  // edit can't slip in between and be overwritten.
  await Promise.all([
    FormSubmission.saveEntityLocally({ ...fetched }, true),
    FormSubmission.saveEntity({ ...fetched, name: 'edited' }),
  ]);
  expect(await FormSubmission.getEntity(fetched.formSubmissionID)).toMatchObject({ name: 'edited' });
});

test('a change is told without a statement, and its rows are read when somebody asks for them', async () => {
  const { changes, subject } = tables.Asset.type;
  const told = jest.fn();
  const subscription = changes.subscribe(told);
  const read = jest.spyOn(tables.Asset.db, 'getData2');
  const { assetID } = await newAsset();
  subscription.unsubscribe();
  expect([told.mock.calls.length, read.mock.calls.length]).toEqual([1, 0]);
  read.mockRestore();
  // The first value is what the subject already holds; the next comes from the read that
  // subscribing sets off.
  expect(await firstValueFrom(subject.pipe(skip(1)))).toMatchObject([{ assetID }]);
});

test('after a transaction each written table publishes once', async () => {
  const published: unknown[] = [];
  const subscription = tables.Asset.type.subject.subscribe((rows) => published.push(rows));
  // Drops what was delivered on subscribing.
  published.length = 0;
  await inTransaction(async ({ Asset }) => {
    await Asset.saveEntity(await Asset.getNewRecord());
    await Asset.saveEntity(await Asset.getNewRecord());
    expect(published).toHaveLength(0);
  });
  // Publishing gives no promise to wait for, so the test allows it some time.
  await new Promise((resolve) => setTimeout(resolve, 50));
  subscription.unsubscribe();
  // One publication for two saves, and one row in it, as with the base table's limit of 1.
  expect(published).toEqual([[expect.objectContaining({ assetID: expect.any(String) })]]);
});
