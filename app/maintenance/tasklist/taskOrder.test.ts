/*
 * Checks the grouping, the search and the map data of a work order's tasks on rows that are saved
 * to the tables and read back. Before each test six tasks are saved, t0 to t5 in the order of the
 * work: two completed yesterday and four open, the last of these without an asset.
 */
import dayjs from 'dayjs';

import { tables } from '@/KorvaneLib/Database/registry';
import { haveTasks } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { getAssets } from './taskMapAssets';
import { groupByAsset, searchTasks } from './taskOrder';

withDatabase();

const completedOn = dayjs().subtract(1, 'day').format();
const read = () => tables.Tasks.getTaskViewsByWorkOrder('wo');

beforeEach(async () => {
  const route = [
    { assetID: 'belt', completedOn },
    { assetID: 'fan', completedOn },
    { assetID: 'pump' },
    { assetID: 'fan' },
    { assetID: 'saw' },
    {},
  ];
  await haveTasks(
    ...route.map((task, index) => ({ ...task, taskID: `t${index}`, workOrderSequence: index })),
  );
  // The pump is left out, so it gets no location here and must turn up in
  // assetWithoutLocationList.
  const names = ['belt', 'fan', 'saw'];
  await tables.Asset.saveEntitiesLocally(
    names.map((name) => ({ assetID: name, description: name, locationID: name })),
  );
  await tables.Location.saveEntitiesLocally(
    names.map((locationID, index) => ({
      locationID,
      latitude: String(index),
      longitude: '0',
      isDeleted: false,
    })),
  );
});

test('tasks stand under their assets, open ones first; a search finds names and no unit ids', async () => {
  const tasks = await read();
  expect(
    groupByAsset(tasks).map(({ title, data }) => [title, data.map(({ taskID }) => taskID).join()]),
  ).toEqual([
    ['belt', 't0'],
    ['fan', 't3,t1'],
    ['P-1 - Pump', 't2'],
    ['saw', 't4'],
    ['No Asset', 't5'],
  ]);
  expect(['PUMP', 'P-1', '  '].map((text) => searchTasks(tasks, text).length)).toEqual([1, 0, 6]);
});

test('the way behind ends at the first asset with an open task', async () => {
  const assets = getAssets(await tables.Asset.getAssetsByTaskWorkOrder('wo'), await read());
  expect(assets.assetLocationList.map(({ assetID, tasks }) => [assetID, tasks.length])).toEqual([
    ['belt', 1],
    ['fan', 2],
    ['saw', 1],
  ]);
  expect(assets.assetWithoutLocationList).toMatchObject([{ assetID: 'pump' }]);
  // Four points for three assets, because the fan has two tasks and so two stops; the pump,
  // without a location, gives none.
  expect(assets.polylineCoordinateList.map(({ latitude }) => latitude)).toEqual([0, 1, 1, 2]);
  // The fan counts as not complete even at its first stop, since t3 is open although t1 is done.
  // That stop has index 1, and slice(0, 2) leaves 0 and 1.
  expect(assets.polylineCoordinateListNext.map(({ latitude }) => latitude)).toEqual([0, 1]);
});
