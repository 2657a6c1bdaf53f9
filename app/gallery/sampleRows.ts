/*
 * Fills a local database with made-up rows for the gallery sections that need real tables. A call
 * to openSampleRows starts the fill, or joins the one already started, and resolves when the rows
 * are there. The fill first looks for one asset and stops if it exists; otherwise it saves the
 * small tables, then the job data, and the assets at the very end. Rows refer to each other
 * through IDs built from their position, so the lists and the counts have to be changed together.
 */
import { CustomFieldDataTypes } from '@/app/constants/customFields';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

/**
 * Positions matter: Forklift at index 1 becomes type1, and addJob names its three tasks after the
 * first three entries. The accented name puts non-ASCII letters into descriptions and unit IDs.
 */
const kinds = ['Air compressor', 'Forklift', 'Pump', 'Chiller', 'Conveyor', 'Drill press', 'Élévateur'];
const places = ['Harbor', 'North hall', 'Warehouse 3', 'Yard'];

const many = <Row>(count: number, row: (index: number) => Row): Row[] =>
  Array.from({ length: count }, (_, index) => row(index));

/**
 * Ties the Colour field to the three lookup values saved in fill; both sides have to use the same
 * ID.
 */
const lookupID = 'colours';

/**
 * The order counts: the CustomFields section marks the first four as required by their position.
 */
export const sampleFields = [
  { customFieldID: 'list', name: 'Colour', dataType: CustomFieldDataTypes.LIST, customLookupID: lookupID },
  { customFieldID: 'date', name: 'Bought on', dataType: CustomFieldDataTypes.DATE },
  { customFieldID: 'time', name: 'Daily check', dataType: CustomFieldDataTypes.TIME },
  { customFieldID: 'number', name: 'Height of the load in metres', dataType: CustomFieldDataTypes.NUMBER },
  { customFieldID: 'text', name: 'Remarks', dataType: CustomFieldDataTypes.TEXT },
];

/** A job with labour on it, what labour is billed as, and the tasks of a work order. */
async function addJob(): Promise<void> {
  // One moment serves as start and end alike, so the jobs and the labour all have a length of
  // zero.
  const now = new Date().toISOString();
  // These hang on order0, which fill saves before it calls addJob. Index 0 gives task0, "Step 1:
  // check the Air compressor".
  await tables.Tasks.saveData(
    many(3, (index) => ({
      taskID: `task${index}`,
      workOrderID: 'order0',
      description: `Step ${index + 1}: check the ${kinds[index]}`,
      taskExternalMessagingID: 700 + index,
    })),
  );
  await tables.Client.saveData([{ clientID: 'client', name: 'Harbor Cold Storage' }]);
  const job = { clientID: 'client', startDate: now, endDate: now, runOverEndDate: now };
  await tables.Jobs.saveData([
    { ...job, jobID: 'job', name: 'Move the cold storage', displayID: 31 },
    { ...job, jobID: 'unplanned', name: 'Repair the gate of the yard', displayID: 32 },
  ]);
  await tables.BillingUnitsOfMeasure.saveData([{ billingUnitOfMeasureID: 'hour', name: 'Hour', active: 1 }]);
  const labour = { assignmentTypeID: 'labour', isActive: 1, includeInProductionSchedule: 1 };
  // The name doubles as the ID, so the rates and the assignment below can refer to 'Mechanic'
  // directly. Renaming one means renaming it in all three places.
  await tables.BillAsTypes.saveData(
    ['Mechanic', 'Electrician'].map((name) => ({ ...labour, billAsTypeID: name, name })),
  );
  await tables.BillAsTypeRates.saveData(
    ['Mechanic', 'Electrician'].map((billAsTypeID) => ({
      billAsTypeRateID: billAsTypeID,
      billAsTypeID,
      billingUnitOfMeasureID: 'hour',
      rate: 80,
    })),
  );
  await tables.Assignments.saveData([
    {
      assignmentID: 'labour',
      jobID: 'job',
      billAsTypeID: 'Mechanic',
      start: now,
      end: now,
      includeInProductionSchedule: 1,
    },
  ]);
}

async function fill(): Promise<void> {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'gallery.db' });
  // The presence of asset0 stands for the whole fill. A run that broke off before the assets is
  // therefore repeated from the first table, with the same IDs. It also means that sample rows
  // edited here do not reach a database that is already filled.
  if (await tables.Asset.getEntity('asset0')) return;
  await tables.Region.saveData(places.map((name, index) => ({ regionID: `region${index}`, name })));
  await tables.AssetType.saveData(kinds.map((name, index) => ({ assetTypeID: `type${index}`, name })));
  await tables.AssetGroups.saveData(
    many(140, (index) => {
      // Builds a tree without cycles. Groups 0 to 11 are roots, and other groups hang under index
      // % 12, so group 17 goes under group 5. Multiples of 12 would land on group 0 and go one
      // level deeper instead: 84 % 7 is 0, so group 84 goes under group 12, that one under 17 (12
      // % 7 is 5), and 17 under root 5.
      const parent = index < 12 ? null : index % 12 === 0 ? 12 + (index % 7) : index % 12;
      return {
        assetGroupID: `group${index}`,
        description: `${places[index % places.length]} ${kinds[index % kinds.length]}s ${index}`,
        parentID: parent === null || parent === index ? null : `group${parent}`,
      };
    }),
  );
  await tables.CustomLookupValues.saveData(
    ['Red', 'Green', 'Blue'].map((displayValue, displayOrder) => ({
      customLookupValueID: displayValue,
      customLookupID: lookupID,
      value: displayValue.toLowerCase(),
      displayValue,
      displayOrder,
    })),
  );
  // Due dates step by one day of 86,400,000 ms, counted from the moment of the fill: order0 is
  // five days overdue, order5 is due right then and order129 is due 124 days later.
  await tables.WorkOrders.saveData(
    many(130, (index) => ({
      workOrderID: `order${index}`,
      displayID: 1000 + index,
      name: `Inspect the ${kinds[index % kinds.length]} in ${places[index % places.length]}`,
      closed: 0,
      nextDue: new Date(Date.now() + (index - 5) * 86_400_000).toISOString(),
    })),
  );
  await addJob();
  // Writes only the columns that are there: much faster for so many rows. They come last, as the sign that all is there.
  const assets = many(20_000, (index) => ({
    assetID: `asset${index}`,
    unitID: `${kinds[index % kinds.length]!.slice(0, 3).toUpperCase()}-${10_000 + index}`,
    description: kinds[index % kinds.length],
    serialNumber: `SN ${index * 7919}`,
    regionID: `region${index % places.length}`,
  }));
  // As an example, asset1 gets unit ID FOR-10001 and region1, since 1 % 4 is 1.
  await databaseService.mergeEntities({ tableName: tables.Asset.tableName, entities: assets });
}

/**
 * Shared by all callers for the life of the module; undefined means that no run has started or
 * that the last one failed.
 */
let filling: Promise<void> | undefined;

/** A database of the gallery's own, with enough rows to see how the pickers bear them. */
export function openSampleRows(): Promise<void> {
  // Sections that mount together get the same promise. Without this, each would find asset0
  // missing and start a fill of its own.
  filling ??= fill().catch((error: unknown) => {
    // Without this reset, later calls would get the same rejected promise and a retry could not
    // succeed.
    filling = undefined;
    // Thrown again so that those waiting on this run still see the failure.
    throw error;
  });
  return filling;
}
