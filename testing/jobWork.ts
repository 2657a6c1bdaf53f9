/*
 * Fills the local tables with one job and the rows around it, tied together by fixed, readable ids
 * that a test can name. People, units and stock come first, then the assignments, and after them
 * the rows that point at these by id: the product taken, and the timers with their associations.
 * The job is read back at the end and handed to the caller.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { serverTime } from '@/KorvaneLib/Database/serverTime';

/**
 * Months count from 0, so `at(8)` is 8:00 on 5 March 2024 in the machine's own time zone, before
 * `serverTime` converts it.
 */
export const at = (hour: number, minute = 0): string => serverTime(new Date(2024, 2, 5, hour, minute));

/**
 * A job with the labour "weld" (8 hours; Ann's timer is approved, Bob's isn't) and "grind" (an untouched 0), the part
 * "belt" of which 3 were taken, and the authorisation "go".
 */
export async function storeJobWork(): Promise<JobRow> {
  const ofJob = { jobID: 'job', cancelled: 0, completed: 0, userModifiedQuantity: 0 };
  // Spread first into both labour rows, so what a row sets itself wins: "grind" replaces only the
  // start, and runs from 9 to 16.
  const labor = {
    ...ofJob,
    includeInProductionSchedule: 1,
    billAsTypeID: 'welder',
    billingUnitOfMeasureID: 'hours',
    employeeID: 'ann',
    start: at(8),
    end: at(16),
  };
  await tables.Jobs.saveEntityLocally({ jobID: 'job', clientID: 'client', name: 'Culvert' });
  await tables.Employee.saveEntitiesLocally(
    ['Ann', 'Bob'].map((firstName) => ({ employeeID: firstName.toLowerCase(), firstName, lastName: 'Lee' })),
  );
  await tables.BillingUnitsOfMeasure.saveEntitiesLocally(
    ['hours', 'each'].map((name) => ({ billingUnitOfMeasureID: name, name })),
  );
  await tables.BillAsTypes.saveEntityLocally({ billAsTypeID: 'welder', name: 'Welder' });
  await tables.Products.saveEntityLocally({ productID: 'v-belt', name: 'V-belt', active: 1 });
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot', name: 'Depot' });
  await tables.StockroomPartTable.saveEntityLocally({
    stockroomPartID: 'belt bin',
    stockroomID: 'depot',
    partID: 'v-belt',
    quantity: 20,
    reserved: 3,
  });
  await tables.Assignments.saveEntitiesLocally([
    { ...labor, assignmentID: 'weld', quantity: 8 },
    { ...labor, assignmentID: 'grind', quantity: 0, start: at(9) },
    {
      ...ofJob,
      assignmentID: 'belt',
      includeInProductionSchedule: 0,
      billAsTypeID: BILL_AS_TYPE_ID_DEFAULT_PART,
      billingUnitOfMeasureID: 'each',
      assignmentCollectionID: 'belts',
      quantity: 3,
    },
  ]);
  // Tied to the assignment "belt" by the collection id "belts", not by the assignment's id. The 3
  // taken here match that assignment's quantity and the 3 reserved in "belt bin"; change them
  // together.
  await tables.AssociatedProducts.saveEntityLocally({
    associatedProductID: 'taken',
    associationID: 'job',
    assignmentCollectionID: 'belts',
    productID: 'v-belt',
    stockroomPartID: 'belt bin',
    taken: 3,
    deleted: 0,
  });
  for (const [employeeID, status] of [
    ['ann', APPROVED],
    ['bob', UNSUBMITTED],
  ] as const) {
    // Also serves as the id of the association below, which works because each timer has just one.
    const timerID = `${employeeID}'s`;
    await tables.Timers.saveEntityLocally({
      timerID,
      employeeID,
      status,
      start: at(8),
      end: at(12),
      createdOn: at(7),
      locationIDIn: 'gate',
      deleted: 0,
    });
    // Both timers hang on "weld" and run from 8 to 12, so it has 4 approved hours and 4
    // unsubmitted ones. Nothing points at "grind".
    await tables.TimerAssociations.saveEntityLocally({
      timerAssociationID: timerID,
      timerID,
      entityTypeID: EntityTypeID.ASSIGNMENTS,
      entityID: 'weld',
      deleted: 0,
    });
  }
  await tables.PreworkAuthorizations.saveEntityLocally({
    preworkAuthorizationID: 'go',
    jobID: 'job',
    startOfService: at(7),
  });
  return (await tables.Jobs.getEntity('job'))!;
}
