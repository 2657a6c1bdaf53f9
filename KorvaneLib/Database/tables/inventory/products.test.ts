/*
 * Runs the part, stockroom and storage area queries against one database that is filled before the
 * first test. Deleted, inactive and unit-less rows stand next to those that should come back, so a
 * condition lost from a query shows up as a changed list. The tests share this database and
 * nothing resets it between them. The last one writes to it and compares the whole list of waiting
 * posts, so it needs the seeding and the tests before it to leave none there.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { getPartsListForTasks } from './getPartsListForTasks';

const { Products, ProductUsage, StockroomPartTable, StockroomOrganizationAreaTable } = tables;

const at = (id: string) => [{ id }];

/** Rows are named by their ids. */
beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'products.db' });
  // The keys are the names in `tables`, which can differ from the SQL names: `StockroomTable`
  // fills what the queries call Stockroom.
  const rows = {
    UnitsOfMeasure: [
      { unitOfMeasureID: 'each', name: 'Each' },
      { unitOfMeasureID: 'gone', name: 'Gone', deleted: 1 },
    ],
    Region: [
      { regionID: 'north', name: 'Nord "É"' },
      { regionID: 'closed', name: 'Closed', deleted: 1 },
    ],
    StockroomTable: [
      { stockroomID: 'main', name: "Main's", regionID: 'north' },
      { stockroomID: 'truck', name: 'Truck', regionID: 'north' },
      { stockroomID: 'shed', name: 'Shed', regionID: 'closed' },
      { stockroomID: 'van', name: 'Van', deleted: 1, regionID: 'north' },
    ],
    StockroomOrganizationAreaTable: [
      ...[1, 2, 3, 4, 5, 6, 7].map((level) => ({
        stockroomOrganizationAreaID: `a${level}`,
        name: `A${level}`,
        parentID: level > 1 ? `a${level - 1}` : null,
      })),
      { stockroomOrganizationAreaID: 'old', name: 'Old', parentID: 'a1', deleted: 1 },
      { stockroomOrganizationAreaID: 'below', name: 'Below', parentID: 'old' },
    ],
    Products: [
      {
        productID: 'belt',
        name: 'belt 3/4"',
        unitOfMeasureID: 'each',
        vendorID: 'v',
        quantityInStock: 9,
        reserved: 2,
      },
      { productID: 'oil', name: 'Oil 5%', unitOfMeasureID: 'each', quantityInStock: 5, reserved: 7 },
      { productID: 'pin', name: 'Pin' },
      { productID: 'old', name: 'Old', active: 0, unitOfMeasureID: 'each' },
    ].map((product) => ({ active: 1, ...product })),
    StockroomPartTable: [
      {
        stockroomPartID: 'belt main',
        partID: 'belt',
        stockroomID: 'main',
        quantity: 3,
        reserved: 4,
        stockroomOrganizationAreaID: 'a2',
      },
      { stockroomPartID: 'belt truck', partID: 'belt', stockroomID: 'truck', quantity: 1.5 },
      { stockroomPartID: 'belt shed', partID: 'belt', stockroomID: 'shed', quantity: 0 },
      { stockroomPartID: 'belt van', partID: 'belt', stockroomID: 'van', quantity: 0.5, reserved: 3 },
      { stockroomPartID: 'oil shed', partID: 'oil', stockroomID: 'shed', quantity: 1 },
    ],
    Tasks: [
      { taskID: 'second', workOrderID: 'wo', taskExternalMessagingID: 2 },
      { taskID: 'first', workOrderID: 'wo', taskExternalMessagingID: 1 },
      { taskID: 'dropped', workOrderID: 'wo', taskExternalMessagingID: 0, deleted: 1 },
    ],
    ProductUsage: [
      { taskProductID: '1', taskID: 'second', productID: 'oil', totalVolumeUsed: 2 },
      { taskProductID: '2', taskID: 'second', productID: 'belt', totalVolumeUsed: 0.8 },
      { taskProductID: '3', taskID: 'first', productID: 'belt', totalVolumeUsed: 1, unitOfMeasureID: 'each' },
      { taskProductID: '4', taskID: 'first', productID: 'pin', totalVolumeUsed: 1 },
      { taskProductID: '5', taskID: 'first', productID: 'oil', totalVolumeUsed: 1, unitOfMeasureID: 'gone' },
      { taskProductID: '6', taskID: 'first', productID: 'old', totalVolumeUsed: 1 },
      { taskProductID: '7', taskID: 'first', productID: 'oil', totalVolumeUsed: 1, deleted: 1 },
      { taskProductID: '8', taskID: 'dropped', productID: 'oil', totalVolumeUsed: 1 },
    ],
    AssociatedProducts: [
      {
        associatedProductID: '1',
        associationID: 'second',
        productID: 'belt',
        taken: 0.7,
        type: EntityTypeID.TASKS,
      },
      {
        associatedProductID: '2',
        associationID: 'second',
        productID: 'belt',
        taken: 0.1,
        type: EntityTypeID.TASKS,
      },
      {
        associatedProductID: '3',
        associationID: 'second',
        productID: 'belt',
        taken: 9,
        type: EntityTypeID.JOBS,
      },
      {
        associatedProductID: '4',
        associationID: 'second',
        productID: 'belt',
        taken: 9,
        type: EntityTypeID.TASKS,
        deleted: 1,
      },
      {
        // Two people have brought it back, each without a signal.
        associatedProductID: '5',
        associationID: 'second',
        productID: 'belt',
        taken: 1,
        checkedIn: 2,
        type: EntityTypeID.TASKS,
      },
    ],
  };
  for (const [name, list] of Object.entries(rows)) {
    // `Object.entries` widens the keys to string, so the cast borrows the type of one table to let
    // the call compile. At run time each list still goes to the table it is named after.
    await tables[name as 'Tasks'].saveEntitiesLocally(list);
  }
});
afterAll(async () => {
  // The connection is closed before the file under it is deleted.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'products.db' });
});

test('the parts of a work order come by task and name, with what was taken for them', async () => {
  const parts = await Products.getProductsForWorkorderQuery('wo', {});
  // Task `first` keeps only the belt: the pin has no unit, the oil's unit is deleted, and the part
  // `old` is inactive. For `second` 0.7 and 0.1 make 0.8, while the row with 1 taken and 2 checked
  // in adds 0, not -1, and the job's 9 and the deleted 9 stay out. Oil comes before belt because
  // this query sorts by plain character order, capitals first.
  expect(parts.map((part) => [part.taskID, part.name, part.totalVolumeUsed, part.totalTaken])).toEqual([
    ['first', 'belt 3/4"', 1, 0],
    ['second', 'Oil 5%', 2, 0],
    ['second', 'belt 3/4"', 0.8, 0.8],
  ]);
});

// The belt's row in the shed has quantity 0 and still counts as held there, and the shed's region
// counts although it is deleted. North together with the shed finds nothing, since one stockroom
// has to meet both conditions. The van is deleted, so it holds nothing here. An empty list and
// null set no condition, which leaves the vendor alone to decide in the last case.
test.each([
  [{ region: at('north') }, ['belt']],
  [{ region: at('closed') }, ['belt', 'oil']],
  [{ region: at('north'), location: at('shed') }, []],
  [{ location: at('van') }, []],
  [{ vendor: at('v'), productType: [], region: null }, ['belt']],
])('the parts of a work order narrowed to %j', async (filter, expected) => {
  const parts = await Products.getProductsForWorkorderQuery('wo', filter);
  // The belt is planned for two tasks and comes twice, so the ids are reduced to distinct ones and
  // sorted before they are compared.
  expect([...new Set(parts.map((part) => part.productID))].sort()).toEqual(expected);
});

test('the part list goes by the parts found at the picked place', async () => {
  const list = async (filter: object) =>
    (await Products.getProductsByFilters(filter)).map((part) => part.productID);
  expect(await list({})).toEqual(['belt', 'oil', 'pin']);
  const parts = await Products.getProductsByRegionAndLocation('north', null);
  // The belt comes once each for main, truck and van. The van is deleted, but this search doesn't
  // look at that.
  expect(parts.map(({ id }) => id)).toEqual(['belt', 'belt', 'belt']);
  expect(await list({ region: at('north'), parts })).toEqual(['belt']);
  // An empty `parts` beside a picked region means that nothing was found there, so the list is
  // empty. Without a region or stockroom `parts` isn't looked at.
  expect(await list({ region: at('north'), parts: [] })).toEqual([]);
});

test('a part is shown with what all stockrooms hold, a picked one with the figure of the catalogue', async () => {
  // The quantities 3, 1.5, 0 and 0.5 make 5 and the reserved 4 and 3 make 7, which leaves -2
  // without being raised to zero. The deleted van is included, because the sum reads the stockroom
  // parts without joining their stockrooms.
  expect(await Products.getProductDetails('belt')).toMatchObject({
    uom: 'Each',
    totalQuantity: 5,
    totalReserved: 7,
    totalAvailable: -2,
  });
  // The sum over no rows still gives one row of nulls, so a part without a stockroom is found with
  // null totals, not zeros.
  expect(await Products.getProductDetails('pin')).toMatchObject({ uom: null, totalAvailable: null });
  expect(await Products.getProductDetails('none')).toBeNull();

  const offered = async (taskID: string) =>
    (await Products.db.getData2('Products', getPartsListForTasks(taskID))).map((part) => [
      part.productName,
      part.availableQty,
    ]);
  // These figures come from the part's own columns: 9 less 2 is 7 for the belt, and 5 less 7 is
  // shown as 0 for the oil, unlike the negative total above.
  expect(await offered('new')).toEqual([
    ['belt 3/4"', 7],
    ['Oil 5%', 0],
    ['Pin', 0],
  ]);
  // Oil and belt are already planned for this task, so only the pin is left to offer.
  expect(await offered('second')).toEqual([['Pin', 0]]);
});

test('the places of a part are grouped by region, those without one last', async () => {
  const regions = await StockroomPartTable.getStockroomPartLocations({ region: [], stockRoom: [] }, 'belt');
  // Parsing the list also proves that quotes in names survive. The shed's region is deleted, so
  // the join finds no name and the shed moves to the unnamed group at the end. `arrayContaining`
  // leaves the order within a region open.
  expect(regions.map((region) => [region.name, JSON.parse(region.locationList)])).toEqual([
    [
      'Nord "É"',
      expect.arrayContaining([
        {
          stockroomID: 'main',
          stockroomPartID: 'belt main',
          name: "Main's",
          quantity: 3,
          reserved: 4,
          sublocation: 'A1, A2',
        },
        expect.objectContaining({ name: 'Truck', quantity: 1.5, reserved: 0, sublocation: '' }),
      ]),
    ],
    ['', [expect.objectContaining({ name: 'Shed' })]],
  ]);
  // The filter compares the id of the joined region, which is null for a deleted one. Picking
  // `closed` therefore finds nothing here, while the part list of a work order does find the belt
  // by it.
  expect(
    await StockroomPartTable.getStockroomPartLocations({ region: at('closed'), stockRoom: [] }, 'belt'),
  ).toEqual([]);
  expect(await StockroomPartTable.getStockroomPart('belt main')).toMatchObject({ stockroomName: "Main's" });
  expect(await StockroomPartTable.getStockroomPart('belt van')).toBeNull();
  // A null area doesn't stand for any area: the belt in main lies in A2 and is found only when
  // that is given. The case of the part's id doesn't matter.
  expect(await StockroomPartTable.getFilteredStockroomPart('BELT', 'main', null)).toEqual([]);
  expect(await StockroomPartTable.getFilteredStockroomPart('BELT', 'main', 'A2')).toHaveLength(1);
});

test('a storage area is named with five areas around it at most, and none above a deleted one', async () => {
  const areas = await StockroomOrganizationAreaTable.getStockroomOrganizationAreaNames();
  const names = Object.fromEntries(areas.map((area) => [area.stockroomOrganizationAreaID, area.fullName]));
  // For `a7` the five joins reach up to A2, so A1 is cut off. `below` hangs under the deleted
  // `old`, where the chain of joins breaks, so A1 isn't reached either.
  expect(names).toMatchObject({ a1: 'A1', a3: 'A1, A2, A3', a7: 'A2, A3, A4, A5, A6, A7', below: 'Below' });
});

test('parts picked for a task are planned with what is taken for them', async () => {
  // The amounts are typed loosely because they may arrive as text: '3', an empty text and 4 have
  // to make 7, where joining them as text would not.
  const checkOut = async (requested: unknown) => ({
    ...(await tables.AssociatedProducts.getNewRecord()),
    associationID: 'first',
    requested: requested as number,
    newObject: true,
  });
  const part = { productID: 'bolt', unitOfMeasureID: 'each', vendorID: null, price: 2, number: '7' };
  const associatedProducts = [await checkOut('3'), await checkOut(''), await checkOut(4)];
  // A function, so that the same pick can be repeated after the stored plans have changed.
  const plan = () =>
    ProductUsage.createNewProductUsages([part, { ...part, productID: 'nut', associatedProducts }], 'first');
  const planned = await plan();
  expect(planned).toEqual([
    expect.objectContaining({ ...part, taskID: 'first', totalVolumeUsed: 0 }),
    expect.objectContaining({ totalVolumeUsed: 7 }),
  ]);
  await ProductUsage.savePlanned(planned[0]!);
  const { posts } = await databaseService.getPostables();
  // The fourth key of a body tells what it carries, so this depends on the order of the keys. The
  // three check-outs belong to the nut, whose plan is never saved here: planning itself queues
  // them, while a plan is queued only by `savePlanned`.
  expect(posts.map((post) => Object.keys(JSON.parse(String(post.postBody)))[3])).toEqual([
    'associatedProducts',
    'associatedProducts',
    'associatedProducts',
    'productUsages',
  ]);

  // A download may bring a colleague's plan between the pick and the save.
  expect((await plan())[0]!.taskProductID).toBe(planned[0]!.taskProductID);
  // A saved plan lends its id to the next pick of the same part, but a deleted one must not, or
  // the new plan would carry the id of a deleted row.
  await ProductUsage.changeEntity(planned[0]!.taskProductID!, { deleted: 1 });
  expect((await plan())[0]!.taskProductID).not.toBe(planned[0]!.taskProductID);
});
