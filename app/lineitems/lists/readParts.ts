import { serveJob } from '@/app/parts/checkout/jobCheckout';
import { partOf } from '@/app/widgets/lineitems/records';
import { sumOf } from '@/app/widgets/parts/quantities';
import { tables } from '@/KorvaneLib/Database/registry';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { SideFilter } from './sides';

/** A job's parts, materials and purchases. What was taken for the job as a whole counts as taken for those it serves. */
export async function readParts(jobID: string, filter: SideFilter): Promise<LineItemListRow[]> {
  const [rows, served] = await Promise.all([
    tables.Assignments.getAssignments(jobID, { ...filter, includeInProductionSchedule: 0 }),
    serveJob(jobID),
  ]);
  return rows.map((row) => {
    const pooled = served.get(row.assignmentID)?.pooled ?? [];
    if (pooled.length === 0) return row;
    const part = partOf(row);
    const totalTaken = sumOf([part.totalTaken, ...pooled.map(({ quantity }) => quantity)]);
    return { ...row, part: JSON.stringify({ ...part, totalTaken }) };
  });
}
