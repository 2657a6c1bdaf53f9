import type {
  AssetRecord,
  BillAsTypeRecord,
  LineItem,
  PartRecord,
  UnitRecord,
} from '@/app/widgets/lineitems/records';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** The line item is named by its id or by its row. Whatever else of it is left out is read. */
export interface AssignmentDetailParams {
  assignmentID?: string | null;
  lineItem?: Pick<LineItem, 'assignmentID'>;
  /** An empty `assetID` means none. */
  asset?: AssetRecord | null;
  billAsType?: BillAsTypeRecord | null;
  billingUnitsOfMeasure?: UnitRecord | null;
  /** Without it the line item is shown as labour or equipment. */
  part?: PartRecord | null;
  selectedJob?: JobRow | null;
  /** True unless it is false. */
  isQuantityEditable?: boolean;
  isCurrentEmployeeTimersEditable?: boolean;
  isCoworkerTimersEditable?: boolean;
  showJobCard?: boolean;
}
