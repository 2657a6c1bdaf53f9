/*
 * Gathers what the line item screen shows. readAssignment finds the line item first, because the
 * IDs in it lead to the other records, and then reads those side by side. saveBillingQty is the
 * way back for the quantity and serves both the labour card and the part card.
 */
import type { InspectionEntry } from '@/app/forms/FormWindow';
import { attempt } from '@/app/kit/hooks/useAction';
import type { AssetRecord, BillAsTypeRecord, UnitRecord } from '@/app/widgets/lineitems/records';
import { holdsID, idsOf, toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { LineItemView } from '@/KorvaneLib/Database/tables/jobs/lineItemViewQueries';
import type { ServiceTicketRow } from '@/KorvaneLib/Database/tables/jobs/ServiceTicketsTable';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import type { AssignmentDetailParams } from './AssignmentDetailParams';

export interface AssignmentRecords {
  lineItem: LineItemView;
  asset: AssetRecord | null;
  billAsType: BillAsTypeRecord | null;
  billingUnitsOfMeasure: UnitRecord | null;
  clientName: string;
  serviceTicket: ServiceTicketRow | null;
  timers: TimerView[];
  inspections: InspectionEntry[];
}

/** The required forms that nobody has begun, then those that were. */
async function getInspections(lineItem: LineItemView): Promise<InspectionEntry[]> {
  const assignmentID = lineItem.assignmentID ?? '';
  // Neither query needs the other, so they run together. If one fails, the whole read fails.
  const [submissions, required] = await Promise.all([
    tables.FormSubmission.getFormSubmissionViewsByAssignmentQuery(assignmentID),
    tables.FormTemplate.getFormTemplatesRequiredByAssignment(assignmentID),
  ]);
  // Example: forms A, B and C are required, A has a submission here, and B is listed as completed
  // on the line item. Then only C is still offered as required, followed by the submission of A.
  const begun = [
    ...submissions.map(({ formTemplateID }) => formTemplateID),
    // Those of colleagues may not be on this device.
    ...idsOf(lineItem.completedFormTemplateIDs),
  ];
  return [...required.filter(({ formTemplateID }) => !holdsID(begun, formTemplateID)), ...submissions];
}

/**
 * The description takes the place of the name, so whoever shows `asset.name` shows the
 * description. Without an ID no query is made.
 */
async function readAsset(assetID: string | null): Promise<AssetRecord | null> {
  const asset = assetID ? await tables.Asset.getEntity(assetID) : null;
  return asset && { ...asset, name: asset.description };
}

/** A line item as it is stored now, with all that belongs to it. Null where the device doesn't have it. */
export async function readAssignment(params: AssignmentDetailParams): Promise<AssignmentRecords | null> {
  // An empty ID counts as missing, so the row's ID is used in that case too.
  const assignmentID = params.assignmentID || params.lineItem?.assignmentID;
  const lineItem = assignmentID ? await tables.Assignments.getAssignmentListView(assignmentID) : null;
  // Null is a finished read without a result. The screen tells it apart from undefined, which it
  // shows as loading.
  if (!assignmentID || !lineItem) return null;
  // The names on the left match the reads by position, so both lists must change together.
  const [asset, billAsType, billingUnitsOfMeasure, client, serviceTicket, timers, inspections] =
    await Promise.all([
      readAsset(lineItem.assetID),
      tables.BillAsTypes.getEntity(lineItem.billAsTypeID),
      tables.BillingUnitsOfMeasure.getEntity(lineItem.billingUnitOfMeasureID),
      tables.Client.getEntity(lineItem.clientID),
      tables.ServiceTickets.getEntity(lineItem.serviceTicketID),
      tables.Timers.getTimerViewsByAssignment(assignmentID),
      getInspections(lineItem),
    ]);
  const clientName = client?.name ?? '';
  return {
    lineItem,
    asset,
    billAsType,
    billingUnitsOfMeasure,
    clientName,
    serviceTicket,
    timers,
    inspections,
  };
}

/** Stores a quantity as it was typed; an emptied one is none. */
export const saveBillingQty = (typed: string, lineItem: AssignmentRow) =>
  attempt('AssignmentDetail.saveBillingQty', () =>
    tables.Assignments.setQuantity(lineItem.assignmentID ?? '', toNumber(typed), lineItem),
  );
