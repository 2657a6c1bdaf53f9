import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** A part as the rows of a job's lists describe it. */
export interface PartDisplay {
  /** Of its bill-as type. */
  id?: string | null;
  name?: string | null;
  number?: string | null;
  price?: string | number | null;
  quantity?: string | number | null;
  unit?: string | null;
  specialInstructions?: string | null;
  imageID?: string | null;
}

/** The line item is named by its id or by its row. Whatever else of it is left out is read. */
export interface AssignmentDetailParams {
  assignmentID?: string | null;
  lineItem?: Pick<AssignmentRow, 'assignmentID'>;
  /** An empty `assetID` means none. */
  asset?: { assetID?: string | null; unitID?: string | null; name?: string | null } | null;
  billAsType?: { name?: string | null } | null;
  billingUnitsOfMeasure?: { name?: string | null } | null;
  /** Without it the line item is shown as labour or equipment. */
  part?: PartDisplay | null;
  selectedJob?: JobRow | null;
  /** True unless it is false. */
  isQuantityEditable?: boolean;
  isCurrentEmployeeTimersEditable?: boolean;
  isCoworkerTimersEditable?: boolean;
  showJobCard?: boolean;
}
