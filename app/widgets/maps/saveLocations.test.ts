/*
 * Runs the edits of locations against a database and reads the outcome back from the tables: where
 * each asset stands, what its history lists, which changes are queued and whether the place still
 * exists. Each test starts from one yard with two assets and a third asset that stands nowhere.
 * Most edits spread an empty edit and set just the fields under test. The central rule is that a
 * corrected marker makes a new location, while the old row keeps its coordinates.
 */
import { Refusal } from '@/app/constants/refusal';
import { readFirstRows } from '@/app/widgets/pickers/pickerRows';
import { tables } from '@/KorvaneLib/Database/registry';
import { isAtPlaces, namedPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { sql } from '@/platform/database/sql';
import { queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import {
  addAssetToLocation,
  placeAssets,
  removeAssetLocation,
  removeLocation,
  saveLocationEdit,
} from './saveLocations';

withDatabase();

const point = { latitude: 12.5, longitude: -3.25 };
/**
 * Without a name or a point, this edit neither renames nor moves; the three lists are required, so
 * they are given empty.
 */
const nothing = { kept: [], added: [], removed: [] };

const locationOf = async (assetID: string) => (await tables.Asset.getEntity(assetID))?.locationID;
const historyOf = (assetID: string) => tables.AssetLocation.getAssetLocationViews(assetID);
const yard = () => tables.Location.getEntity('yard');

// These rows are saved locally and do not show up among the queued changes, so a test that reads
// the queue sees just its own edits.
beforeEach(async () => {
  await tables.Location.saveEntitiesLocally([
    { locationID: 'yard', name: 'Yard', gpsCapturedOn: 'noon', latitude: '1', longitude: '2', isDeleted: 0 },
  ]);
  await tables.Asset.saveEntitiesLocally([
    { assetID: 'a', unitID: 'A', make: 'Own make', locationID: 'yard', deleted: 0 },
    { assetID: 'b', unitID: 'B', locationID: 'yard', deleted: 0 },
    { assetID: 'free', unitID: 'F', deleted: 0 },
  ]);
});

test('a move makes a new place with the name shown, and leaves the old one for the history', async () => {
  // The time is worked out once, so the whole edit happens at one instant, a minute ahead of the
  // setup.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  const newID = await saveLocationEdit('yard', {
    name: 'Gate',
    point,
    kept: ['a'],
    added: ['free'],
    removed: ['b'],
  });
  clock.mockRestore();
  expect([await locationOf('a'), await locationOf('free'), await locationOf('b')]).toEqual([
    newID,
    newID,
    null,
  ]);
  const updatedOn = expect.any(String);
  // The order is that of the edit: the asset taken out is unlinked first, then the kept one is
  // linked to the new place, then the added one. Each change carries only the link and its time,
  // not the whole asset.
  expect(await queuedChanges()).toEqual([
    { id: 'b', locationID: null, updatedOn },
    { id: 'a', locationID: newID, updatedOn },
    { id: 'free', locationID: newID, updatedOn },
  ]);
  expect(await historyOf('a')).toMatchObject([{ name: 'Gate', latitude: '12.5', longitude: '-3.25' }]);
  expect(await yard()).toMatchObject({ name: 'Yard', latitude: '1', isDeleted: 0 });
});

test('a place whose marker was corrected is offered once, and a filter that was kept follows it', async () => {
  // Reads the first rows through the picker's own source, so the filter is tested as a person
  // would meet it.
  const offered = async () => {
    const source = { entityType: tables.Location, filter: namedPlaces, offersGone: true };
    return (await readFirstRows({ source, selections: [] })).rows.map(({ locationID }) => locationID);
  };
  const chosen = async (id: string) => tables.Location.stillChosen([{ id, name: 'Yard' }]);
  let newID = 'yard';
  // Each round corrects the place that the round before has made, so the yard is three steps
  // behind the last id. The result is not null here, because a point with assets listed returns
  // the new id.
  for (let correction = 0; correction < 3; correction += 1)
    newID = (await saveLocationEdit(newID, { ...nothing, point, kept: ['a', 'b'] }))!;
  expect(await offered()).toEqual([newID]);
  // The id in capitals shows that case does not matter when an old choice is led on to the newest
  // place.
  expect(await chosen('YARD')).toEqual([{ id: newID, name: 'Yard' }]);

  // What still names the old one is found by the new one, and by a filter that was kept.
  await tables.WorkOrders.saveData([
    { workOrderID: 'w', locationID: 'YARD' },
    { workOrderID: 'other', locationID: 'elsewhere' },
  ]);
  expect(await offered()).toEqual([newID]);
  for (const id of [newID, 'yard'])
    expect(
      await tables.WorkOrders.db.getData2(
        'WorkOrders',
        sql`SELECT workOrderID FROM WorkOrders W WHERE ${isAtPlaces([{ id }], 'W.locationID')}`,
      ),
    ).toEqual([{ workOrderID: 'w' }]);
  await removeLocation(newID);
  // With offersGone set, the deleted place is still offered, while a kept choice of it, or of the
  // yard before it, is dropped. An id that no stored location has stays chosen.
  expect(await offered()).toEqual([newID]);
  expect([await chosen(newID), await chosen('yard'), await chosen('elsewhere')]).toEqual([
    [],
    [],
    [{ id: 'elsewhere', name: 'Yard' }],
  ]);
});

test('a site keeps its address when its marker is corrected, and outlives its last machine there', async () => {
  const address = { street: '1 Main Road', stateID: 'AB', country: 'Canada' };
  await tables.Location.saveEntityLocally({ ...(await yard()), ...address });
  const newID = (await saveLocationEdit('yard', { ...nothing, point, kept: ['a', 'b'] }))!;
  // The address was copied to the new place, which makes it a site; without one, the last removal
  // would have deleted it.
  for (const assetID of ['a', 'b']) await removeAssetLocation(assetID, newID);
  expect(await tables.Location.getEntity(newID)).toMatchObject({ ...address, isDeleted: 0 });
  const offered = async () => {
    const source = { entityType: tables.Location, filter: namedPlaces, offersGone: false };
    return (await readFirstRows({ source, selections: [] })).rows.map(({ locationID }) => locationID);
  };
  expect(await offered()).toEqual([newID]);
  expect(await tables.Location.stillChosen([{ id: 'yard' }])).toEqual([{ id: newID }]);
  await removeLocation(newID);
  expect(await offered()).toEqual([]);
});

test('an asset that was moved elsewhere during the edit is neither taken along nor unlinked', async () => {
  // Both assets leave the yard before the edit is saved, so its kept and removed lists match
  // nobody there, and only the free asset goes to the new point.
  const elsewhere = await placeAssets(['a', 'b'], point);
  await saveLocationEdit('yard', { point, kept: ['a'], added: ['free'], removed: ['b'] });
  expect([await locationOf('a'), await locationOf('b')]).toEqual([elsewhere, elsewhere]);
});

test('a location that the office has deleted meanwhile takes no more assets', async () => {
  await tables.Location.saveEntityLocally({ locationID: 'yard', isDeleted: 1 });
  await expect(addAssetToLocation('free', 'yard')).rejects.toThrow(Refusal);
  // No point is given, so the assets would join the existing place, and that path asks first
  // whether it is closed.
  await expect(saveLocationEdit('yard', { ...nothing, added: ['free'] })).rejects.toThrow(Refusal);
  expect(await locationOf('free')).toBeNull();
});

test('an emptied list deletes the location only when no other asset stands there, and never moves it', async () => {
  // The point is ignored because no asset remains listed although the yard had some. Asset b,
  // which the edit does not mention, keeps the place alive.
  expect(await saveLocationEdit('yard', { ...nothing, point, removed: ['a'] })).toBe('yard');
  expect(await saveLocationEdit('yard', { ...nothing, point, removed: ['b'] })).toBeNull();
  expect(await yard()).toMatchObject({ isDeleted: 1, latitude: '1', longitude: '2' });
});

test('a location goes with its last asset, and nothing else of either is changed', async () => {
  // It was seen elsewhere, and moved here since.
  await removeAssetLocation('a', 'elsewhere');
  expect(await locationOf('a')).toBe('yard');
  await removeAssetLocation('a', 'yard');
  expect(await yard()).toMatchObject({ isDeleted: 0 });
  await removeAssetLocation('b', 'yard');
  // The deletion changes single columns, so values that it does not name, such as the capture
  // time, survive.
  expect(await yard()).toMatchObject({ isDeleted: 1, gpsCapturedOn: 'noon' });
  expect(await tables.Asset.getEntity('a')).toMatchObject({ locationID: null, make: 'Own make' });
});

// Each row gives the yard one reason to stay: an address of its own, or another record that names
// it. One of them spells the id in capitals.
test.each<[string, () => Promise<void>]>([
  ['an address', () => tables.Location.saveData([{ locationID: 'yard', city: 'Thornhill' }])],
  ['a work order', () => tables.WorkOrders.saveData([{ workOrderID: 'w', locationID: 'YARD' }])],
  ['a timer', () => tables.Timers.saveData([{ timerID: 't', locationIDOut: 'yard' }])],
])('a place with %s outlives its last asset, but not its removal', async (_, name) => {
  await name();
  expect(await saveLocationEdit('yard', { ...nothing, removed: ['a'] })).toBe('yard');
  await removeAssetLocation('b', 'yard');
  expect(await yard()).toMatchObject({ isDeleted: 0 });
  // Putting an asset back lets the editor's path take the last one out as well, since the lines
  // above did so through the single removal.
  await addAssetToLocation('a', 'yard');
  expect(await saveLocationEdit('yard', { ...nothing, removed: ['a'] })).toBe('yard');
  expect([await locationOf('a'), (await yard())?.isDeleted]).toEqual([null, 0]);
  await removeLocation('yard');
  expect(await yard()).toMatchObject({ isDeleted: 1 });
});

test('a place that was made without any asset can be named, and moved', async () => {
  // With no asset there, nothing can leave, so the rename does not delete the place. The later
  // move is allowed for the same reason: the place was empty before the edit.
  const madeID = await placeAssets([], { latitude: 1, longitude: 1 });
  expect(await saveLocationEdit(madeID, { ...nothing, name: 'Gate' })).toBe(madeID);
  expect(await tables.Location.getEntity(madeID)).toMatchObject({ name: 'Gate', isDeleted: 0 });
  const movedID = await saveLocationEdit(madeID, { ...nothing, point });
  expect(await tables.Location.getEntity(movedID!)).toMatchObject({ name: 'Gate', latitude: '12.5' });
});

test('removing a location unlinks all its assets', async () => {
  await removeLocation('yard');
  expect([await locationOf('a'), await locationOf('b'), (await yard())?.isDeleted]).toEqual([null, null, 1]);
});

test('the history lists moves of one second in their order, and no move to where the asset is', async () => {
  const first = await placeAssets(['free'], point);
  await addAssetToLocation('free', 'yard');
  await addAssetToLocation('free', 'yard');
  // Three calls give two entries, newest first: the second move to the yard finds the asset
  // already there and writes nothing.
  expect((await historyOf('free')).map(({ locationID }) => locationID)).toEqual(['yard', first]);
});
