import { spanOfJob } from '@/app/jobs/create/jobForm';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { serverTime, utcTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { type Named, type Phase, type Plan, type PlannedLineItem, timeOfDay, withLineItem } from './plan';

function recordOf<Read extends Named>(json: string | null): Read | null {
  const record: Read | null = json ? JSON.parse(json) : null;
  return record?.id ? record : null;
}

/** The stored line items of a job, under whatever an earlier visit to the builder has left unsaved. */
export async function readPlan(jobID: string, earlier: Plan): Promise<Plan> {
  const rows = await tables.AssignmentCollections.getAssignmentCollectionsByJob(jobID);
  const lineItems = rows.map((row) => ({
    ...row,
    phase: recordOf<Phase>(row.phase),
    employee: recordOf(row.employee),
    asset: recordOf(row.asset),
    edited: false,
    stored: row,
  }));
  return earlier.lineItems.filter(({ edited }) => edited).reduce(withLineItem, { ...earlier, lineItems });
}

export async function newLineItem(
  job: JobRow,
  userID: string | null,
  now = utcTime(),
): Promise<PlannedLineItem> {
  return {
    ...(await tables.AssignmentCollections.getNewRecord()),
    jobID: job.jobID,
    createdByID: userID,
    updatedByID: userID,
    createdOn: now,
    updatedOn: now,
    billingUnitOfMeasureName: null,
    phase: null,
    employee: null,
    asset: null,
    edited: true,
    stored: null,
  };
}

/** A line item for each bill-as type of a template, as long as the job and at the prices of its client. */
export async function createNewAssignmentCollections(
  jobTemplateID: string,
  job: JobRow,
  userID: string | null,
): Promise<PlannedLineItem[]> {
  const billAsTypes = await tables.BillAsTypes.getBillAsTypesOnForJobTemplate(jobTemplateID, job.clientID);
  const { start, end } = spanOfJob(job);
  const now = utcTime();
  return Promise.all(
    billAsTypes.map(async (type) => ({
      ...(await newLineItem(job, userID, now)),
      billAsTypeID: type.billAsTypeID,
      billAsTypeDisplay: type.name,
      assignmentTypeID: type.assignmentTypeID,
      billingUnitOfMeasureID: type.billingUnitOfMeasureID,
      billingUnitOfMeasureName: type.billingUnitOfMeasureName,
      includeInProductionSchedule: type.includeInProductionSchedule,
      rate: type.rate ?? 0,
      startDate: serverTime(start.toDate()),
      endDate: serverTime(end.toDate()),
      startTime: timeOfDay(start),
      endTime: timeOfDay(end),
      specialInstructions: '',
    })),
  );
}

/**
 * Stores what is new or was changed, all or nothing. The server hears of the job before its line items. One that somebody
 * has cancelled or worked on meanwhile holds up none of the others; `refused` tells of it.
 */
export function saveJob(storedJob: JobRow | undefined, job: JobRow, { lineItems }: Plan) {
  return inTransaction(async ({ Jobs, AssignmentCollections }) => {
    const saved = await Jobs.saveEdited(storedJob, job);
    const refused: string[] = [];
    for (const item of lineItems.filter(({ edited }) => edited)) {
      const refusal =
        item.stored &&
        ((await AssignmentCollections.whyClosed(item.assignmentCollectionID)) ??
          (await AssignmentCollections.whyNeeded(item.stored, item)));
      if (refusal) refused.push(`${item.billAsTypeDisplay ?? ''}: ${refusal.message}`);
      else await AssignmentCollections.saveEdited(item.stored, item);
    }
    return { saved, refused };
  });
}
