/*
 * Runs the billing queries on a real database file and compares whole result lists, so that rows
 * wrongly kept, dropped or reordered show up. All tests share the one database that `beforeAll`
 * fills with bill-as types, units, rates and prices of the client "mine". Two tests add rows of
 * their own: a template, and parts with their rates. Those rates belong to the default part type,
 * which the labour and planning queries leave out, so they don't disturb the other lists.
 */
import { DefaultPartBillAsTypeID } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { getAllBATForCreateJobQuery, type BillAsTypeChoice } from './billAsTypeQueries';
import { getPartsForServiceTicket, type BillablePart } from './getPartsForServiceTicket';

const { BillAsTypes, BillAsTypeRates } = tables;

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'billAsTypes.db' });
  const live = { isActive: 1, assignmentTypeID: 'work', includeInProductionSchedule: 1 };
  // The spread stands first, so that a row's own values win: "old" becomes inactive and the part
  // type leaves the production schedule, which is what `getPartsForServiceTicket` asks for.
  await BillAsTypes.saveEntitiesLocally([
    { ...live, billAsTypeID: 'welder', name: "Welder's labour" },
    { ...live, billAsTypeID: 'crane', name: 'Crane' },
    { ...live, billAsTypeID: 'guide', name: 'guide' },
    { ...live, billAsTypeID: 'old', name: 'Old', isActive: 0 },
    { ...live, billAsTypeID: 'gone', name: 'Gone', deleted: 1 },
    { ...live, billAsTypeID: DefaultPartBillAsTypeID, name: 'Part', includeInProductionSchedule: 0 },
  ]);
  await tables.BillingUnitsOfMeasure.saveEntitiesLocally([
    { billingUnitOfMeasureID: 'day', name: 'day', active: 1 },
    { billingUnitOfMeasureID: 'hour', name: 'Hour', active: 1 },
    { billingUnitOfMeasureID: 'shift', name: 'Shift', active: 0 },
  ]);
  await BillAsTypeRates.saveEntitiesLocally(
    [
      ['welder/hour', 80],
      ['welder/day', 600],
      ['crane/hour', 200],
      ['crane/day', 1500],
      ['guide/shift', 90],
      ['guide/day/withdrawn', 400],
      ['old/day', 1],
      ['gone/day', 1],
    ].map(([id, rate]) => {
      // The id carries the whole row: "guide/day/withdrawn" gives type "guide", unit "day" and
      // `deleted` 1, while "welder/hour" has no third part and gets 0. With its other rate in the
      // inactive "shift", "guide" has no usable unit.
      const [billAsTypeID, billingUnitOfMeasureID, withdrawn] = String(id).split('/');
      return {
        billAsTypeRateID: String(id),
        billAsTypeID,
        billingUnitOfMeasureID,
        rate: Number(rate),
        deleted: withdrawn ? 1 : 0,
      };
    }),
  );
  // The second row names no price on purpose. The labour query falls back to the general 200
  // through IFNULL, whereas `getClientPricesQuery` lets the row decide and gives null.
  await tables.ClientBillAsTypeRates.saveEntitiesLocally([
    { clientBillAsTypeRateID: '1', billAsTypeRateID: 'welder/hour', clientID: 'mine', rate: 70 },
    { clientBillAsTypeRateID: '2', billAsTypeRateID: 'crane/hour', clientID: 'mine', rate: null },
  ]);
});
afterAll(async () => {
  // The connection is closed before its file is deleted.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'billAsTypes.db' });
});

test('labour is offered in all its units, at the price of the client where there is one', async () => {
  const list = async (...request: Parameters<typeof BillAsTypes.getBillAsTypeBillingUnitOfMeasureViews>) =>
    (await BillAsTypes.getBillAsTypeBillingUnitOfMeasureViews(...request)).map(
      ({ name, measureName, rate }) => `${name} ${measureName} ${rate}`,
    );
  // The selected pair leads. The rest follows by name in plain byte order, where a capital
  // precedes a small letter: "Hour" comes before "day". "guide" is missing because this query
  // joins the units strictly.
  expect(await list('mine', '', [['welder', 'day']])).toEqual([
    "Welder's labour day 600",
    'Crane Hour 200',
    'Crane day 1500',
    "Welder's labour Hour 70",
  ]);
  // The words may stand in any order and match different columns, here the unit and the type. The
  // apostrophe has to survive as part of the text, and a client without a row pays the general 80.
  expect(await list('other', "hour welder's")).toEqual(["Welder's labour Hour 80"]);
});

test('a template gives each bill-as type that is in use one unit', async () => {
  // The array index becomes `sequenceNumber`, so the template's order is the one written here, not
  // the alphabetical one.
  await tables.JobTemplateBillAsTypes.saveEntitiesLocally(
    ['welder', 'old', 'guide', 'gone', 'crane'].map((billAsTypeID, sequenceNumber) => ({
      jobTemplateBillAsTypeID: billAsTypeID,
      jobTemplateID: 'service',
      billAsTypeID,
      sequenceNumber,
    })),
  );
  const list = async (clientID: string | null) =>
    (await BillAsTypes.getBillAsTypesOnForJobTemplate('service', clientID)).map(({ id, display, rate }) => [
      id,
      display,
      rate,
    ]);
  // No client's row matches a null id, so the unit's name decides, ignoring case: "day" before
  // "Hour". "guide" stays through the left join, its id and display without a suffix.
  expect(await list(null)).toEqual([
    ['welder_day', "Welder's labour - day", 600],
    ['guide', 'guide', null],
    ['crane_day', 'Crane - day', 1500],
  ]);
  // A client's row outranks the name, which moves both types from day to hour. For the crane that
  // holds even though the row's rate is null.
  expect(await list('mine')).toEqual([
    ['welder_hour', "Welder's labour - Hour", 70],
    ['guide', 'guide', null],
    ['crane_hour', 'Crane - Hour', null],
  ]);
});

test('a planned line can be billed as everything that is active but the default part', async () => {
  const rows = await BillAsTypes.db.getData2<BillAsTypeChoice>(
    'BillAsTypes',
    getAllBATForCreateJobQuery('mine'),
  );
  // Names are sorted without regard to case here, so "guide" falls between "Crane" and "Welder's
  // labour", and day precedes hour.
  expect(rows.map(({ id, rate }) => [id, rate])).toEqual([
    ['crane_day', 1500],
    ['crane_hour', null],
    ['guide', null],
    ['welder_day', 600],
    ['welder_hour', 70],
  ]);
});

test('parts that are in use are offered with what is free in stock', async () => {
  // Free stock is 10 - 4 = 6 for oil. For the belt 1 - 3 = -2 is raised to 0. The fuse is
  // inactive, so its rate names a product that the join doesn't find, and the row is dropped.
  await tables.Products.saveEntitiesLocally([
    { productID: 'oil', name: 'Oil', quantityInStock: 10, reserved: 4, active: 1, deleted: 0 },
    { productID: 'belt', name: 'Belt', quantityInStock: 1, reserved: 3, active: 1, deleted: 0 },
    { productID: 'fuse', name: 'Fuse', quantityInStock: 9, reserved: 0, active: 0, deleted: 0 },
  ]);
  await BillAsTypeRates.saveEntitiesLocally(
    ['oil', 'belt', 'fuse', 'by shift', 'withdrawn'].map((productID) => ({
      billAsTypeRateID: productID,
      billAsTypeID: DefaultPartBillAsTypeID,
      billingUnitOfMeasureID: productID === 'by shift' ? 'shift' : 'day',
      productID,
      deleted: productID === 'withdrawn' ? 1 : 0,
    })),
  );
  const rows = await BillAsTypeRates.db.getData2<BillablePart>('BillAsTypeRates', getPartsForServiceTicket());
  // `sort()` compares the rows as strings, so this expectation doesn't depend on the order of the
  // query.
  expect(rows.map((row) => [row.billAsTypeRateID, row.productName, row.availableQty]).sort()).toEqual([
    ['belt', 'Belt', 0],
    ['oil', 'Oil', 6],
  ]);
});
