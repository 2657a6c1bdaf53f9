import { shownNumber } from '@/app/strings/decimalMark';
import dayjs from 'dayjs';

import { JUST_TIME_FORMAT } from '@/app/constants/formats';
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { toHundredths } from '@/app/kit/inputs/numbers';
import type { Quantity } from '@/app/store/serviceTicket';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import type { AssignmentCollectionRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type {
  LineItemListRow,
  LineItemPart,
  ListedRecords,
} from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** What screens read of the records that come with a line item. */
export interface Named {
  name?: string | null;
}
export interface BillAsTypeRecord extends Named {
  billAsTypeID?: string | null;
}
export interface UnitRecord extends Named {
  billingUnitOfMeasureID?: string | null;
}
export interface EmployeeRecord extends Named {
  employeeID?: string | null;
}
export interface AssetRecord extends Named {
  assetID?: string | null;
  unitID?: string | null;
}
/** A part that was picked just now has the name of its bill-as type, and neither id nor unit. */
export type PartRecord = Partial<LineItemPart> & { billAsTypeName?: string | null };

/** Lists bring such a record as JSON text; a line item that was made just now holds it as it is. */
type Carried<Content> = string | Content | null;

export const recordOf = <Content extends object>(carried: Carried<Content> | undefined): Partial<Content> =>
  typeof carried === 'string' ? (JSON.parse(carried || '{}') as Content) : (carried ?? {});

/** A line item on its way through the screens, stored or new. */
export interface LineItem
  extends Partial<Omit<AssignmentRow, NumberColumn>>, Partial<Record<NumberColumn, Quantity>> {
  /** The stored row as it was read: only what differs from it is saved. New line items have none. */
  base?: LineItemListRow;
  lineItemDate?: string | null;
  billAsTypeName?: string | null;
  billAsType?: Carried<BillAsTypeRecord>;
  billingUnitsOfMeasure?: Carried<UnitRecord>;
  part?: string;
  // What is saved along with a new part or purchase.
  newAssignmentCollection?: Entity<AssignmentCollectionRow>;
  associatedProducts?: Entity<AssociatedProductRow>[];
  images?: NewFile[];
}

/** These hold what was typed, until the line item is saved. */
type NumberColumn = 'quantity' | 'costPerUnit' | 'rate';

/** With numbers in the place of what was typed. */
export const asRow = (item: LineItem): Entity<AssignmentRow> => ({
  ...item,
  quantity: toNumber(item.quantity),
  costPerUnit: toNumber(item.costPerUnit),
  rate: toNumber(item.rate),
});

/** A labour or equipment line item with what is shown of it. */
export interface LaborEntry {
  lineItem: LineItem;
  billAsType: BillAsTypeRecord;
  billingUnitsOfMeasure: UnitRecord;
  asset: AssetRecord;
  employee?: EmployeeRecord;
  /** Absent until they have been read. Deleted ones stay, marked. */
  timers?: EditedTimer[];
}

export const entryOf = <Item extends ListedRecords>(lineItem: Item) => ({
  lineItem,
  billAsType: recordOf<BillAsTypeRecord>(lineItem.billAsType),
  billingUnitsOfMeasure: recordOf<UnitRecord>(lineItem.billingUnitsOfMeasure),
  asset: recordOf<AssetRecord>(lineItem.asset),
  employee: recordOf<EmployeeRecord>(lineItem.employee),
});

export const partOf = ({ part }: Pick<LineItem, 'part'>): PartRecord => recordOf<PartRecord>(part);

export const isOnSitePurchase = ({ id }: PartRecord): boolean => id === BILL_AS_TYPE_ID_ON_SITE_PURCHASE;

export const priceText = (price: Quantity | undefined): string =>
  `$ ${shownNumber(toHundredths(toNumber(price) ?? 0).toFixed(2))}`;

export const getAssignmentDuration = ({
  start,
  end,
}: {
  start?: string | null;
  end?: string | null;
}): string =>
  [start, end].flatMap((time) => (time ? [dayjs(time).format(JUST_TIME_FORMAT)] : [])).join(' - ');
