/*
 * Reacts to changes of a company's rows by adding hub events and by writing to other rows that
 * depend on the changed one. Each effect gets the company and one change, weighs the row before
 * against the row after, and does nothing where its own columns stayed as they were. A row without
 * a before is new, which some effects leave out and others treat as a case of its own. Events
 * about work orders share one pair of subject and facts, so they look alike in the hub.
 */
import { randomUUID } from 'node:crypto';

import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Company, Row } from '@/devserver/Company';
import { added, differs, now, type Effect } from './Change';
import { addEvent } from './hub';

const aboutWorkOrder = (row: Row) =>
  [
    {
      entityID: row.workOrderID,
      entityTypeID: EntityTypeID.WORK_ORDER,
      tagValue: `WO ${String(row.displayID)}`,
    },
    { WorkOrderDisplayID: String(row.displayID), WorkOrderName: String(row.name) },
  ] as const;

export const tellNewStatus: Effect = (company, change) => {
  const { before, after, userID } = change;
  if (!before || !differs(change, 'assetStatusID')) return;
  // Both ends of a band count, so a score on a shared border takes the first band in row order. An
  // asset without a score is looked up as -1, while its event gets an empty score.
  const band = company.rows('assetHealthEventColors').find(({ minValue, maxValue }) => {
    const score = Number(after.healthScore ?? -1);
    return Number(minValue) <= score && score <= Number(maxValue);
  });
  addEvent(
    company,
    'statusChange',
    userID,
    { entityID: after.assetID, entityTypeID: EntityTypeID.assets, tagValue: `A ${String(after.unitID)}` },
    {
      AssetStatusName: String(company.find('assetStatuses', after.assetStatusID)?.name ?? ''),
      AssetUnitID: String(after.unitID),
      AssetDescription: String(after.description ?? ''),
      AssetHealthScore: String(after.healthScore ?? ''),
      AssetHealthEventColor: String(band?.hexCode ?? ''),
    },
  );
};

/**
 * An asset belongs to the groups that it names. Devices never delete a place on a group's map, so one that is no longer
 * wanted serves the next group, or none.
 */
export const followGroups: Effect = (company, change) => {
  if (!differs(change, 'assetGroupIDs')) return;
  const { assetID, assetGroupIDs } = change.after;
  // A missing value becomes an empty list and a single identifier a list of one, so the code below
  // handles one shape.
  const wanted = [assetGroupIDs ?? []].flat() as string[];
  const places = company.rows('assetGroupAssets').filter((place) => place.assetID === assetID);
  // A place left without a group is free as well, because "null" is not among the wanted
  // identifiers.
  const free = places.filter(({ assetGroupID }) => !wanted.includes(String(assetGroupID)));
  for (const assetGroupID of wanted) {
    if (places.some((place) => place.assetGroupID === assetGroupID)) continue;
    // With places in A and B and a wish for B and C, the row of A is popped and its key serves C.
    // A new key is made only when no free row is left.
    const { assetGroupAssetID = randomUUID() } = free.pop() ?? {};
    company.put('assetGroupAssets', { assetGroupAssetID, assetGroupID, assetID, ...NOWHERE });
  }
  // Whatever the loop has not popped loses its group but keeps its row and key for later use.
  for (const place of free) company.put('assetGroupAssets', { ...place, assetGroupID: null, ...NOWHERE });
};

/**
 * A position belongs to one group's map, so it is emptied whenever a place changes hands.
 */
const NOWHERE = { xHealthCoordinate: null, yHealthCoordinate: null };

const watched = { name: 'Name', nextDue: 'Due date', priority: 'Priority', boardID: 'Board' } as const;

export const tellChangedFields: Effect = (company, change) => {
  if (!change.before) return;
  // Each changed column gives its own event: a new name and a new priority make two.
  for (const [column, field] of Object.entries(watched)) {
    if (!differs(change, column)) continue;
    const [about, facts] = aboutWorkOrder(change.after);
    addEvent(company, 'fieldsChanged', change.userID, about, { ...facts, WorkOrderChangedField: field });
  }
};

/** New tasks and people are told in the work order's hub; it is complete when its last open task is finished or deleted. */
export const followTask: Effect = (company, change) => {
  const { before, after, userID } = change;
  const workOrder = company.find('workOrders', after.workOrderID);
  // This comes before the check for a work order, so a recurring task without one still moves its
  // due date. Only the step from open to completed counts, not a later edit of a finished task.
  if (after.completedOn && !before?.completedOn) followCompletion(company, after);
  if (!workOrder) return;
  const [about, facts] = aboutWorkOrder(workOrder);
  if (!before) addEvent(company, 'tasksCreated', userID, about, facts);
  else if (added(change, 'directlyResponsibleIndividualIDs').length > 0) {
    addEvent(company, 'peopleAssigned', userID, about, facts);
  }
  if (!(after.completedOn || after.deleted) || workOrder.completedOn) return;
  const tasks = company
    .rows('tasks')
    .filter((task) => task.workOrderID === after.workOrderID && !task.deleted);
  // Without the check for an empty list, deleting the only task would complete the work order.
  if (tasks.length === 0 || tasks.some((task) => !task.completedOn)) return;
  // A deletion may bring no completion time, so the present moment stands in.
  const completedOn = after.completedOn ?? now();
  company.change('workOrders', after.workOrderID, { completedOn, updatedOn: now() });
  addEvent(company, 'workOrderCompleted', userID, about, facts);
};

/** The next due date counts from the last time that the recurring task was done. */
function followCompletion(company: Company, task: Row): void {
  if (!task.componentTaskID) return;
  company.change('componentTasks', task.componentTaskID, {
    lastCompletedOn: task.completedOn,
    lastCompletedByID: task.completedByEmployeeID,
    updatedOn: now(),
  });
}
