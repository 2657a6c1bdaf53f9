import type { BillAsTypeRecord, LineItem, PartRecord } from '@/app/widgets/lineitems/records';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** The line item is named by its id or by its row. */
export interface AssignmentDetailParams {
  assignmentID?: string | null;
  lineItem?: Pick<LineItem, 'assignmentID'>;
  /** Names the screen until the line item has been read. */
  billAsType?: BillAsTypeRecord | null;
  /** Without it the line item is shown as labour or equipment. */
  part?: PartRecord | null;
  selectedJob?: JobRow | null;
  /** True unless it is false. */
  isQuantityEditable?: boolean;
  isCurrentEmployeeTimersEditable?: boolean;
  isCoworkerTimersEditable?: boolean;
  showJobCard?: boolean;
}
