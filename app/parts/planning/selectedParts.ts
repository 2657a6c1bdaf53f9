import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import { toHundredths } from '@/app/kit/inputs/numbers';
import { type CheckoutRows, type CheckoutTarget, needsPlace } from '@/app/widgets/parts/checkout/checkout';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { BillablePart } from '@/KorvaneLib/Database/tables/billing/getPartsForServiceTicket';
import type { PlannablePart } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';

/** A row of a list of parts: for a task a part, for a job a rate, which needn't have a part. */
export type OfferedPart = PlannablePart | BillablePart;

/** One with a part is taken from places; one without has a quantity alone, -1 until it is typed. */
export type SelectedPart = OfferedPart & CheckoutRows & { name: string };

export const isRate = <Part extends OfferedPart>(part: Part): part is Part & BillablePart =>
  'billAsTypeRateID' in part;

/** What the stock is taken for; for a job it is billed in the unit of the rate. None for a fee. */
export const targetOf = (
  part: OfferedPart,
  owner: Pick<CheckoutTarget, 'type' | 'associationID'>,
): CheckoutTarget | null =>
  part.productID
    ? {
        ...owner,
        productID: part.productID,
        billingUnitOfMeasureID: isRate(part) ? part.billingUnitOfMeasureID : null,
      }
    : null;

/** Two rates of one part are two things. */
export const partKey = (part: OfferedPart): string => (isRate(part) ? part.billAsTypeRateID : part.productID);

/** All parts out of the catalogue share one bill-as type, whose name wouldn't tell them apart. */
export function partTitle(part: OfferedPart): string {
  if (!isRate(part)) return part.productName ?? '';
  const name =
    (part.billAsTypeID === BILL_AS_TYPE_ID_DEFAULT_PART && part.productName) || part.billAsTypeName;
  return `${name ?? ''} - ${part.billingUnitOfMeasureName ?? ''}`;
}

export const partUnit = (part: OfferedPart): string | null =>
  isRate(part) ? part.billingUnitOfMeasureName : part.unitOfMeasureName;

export function isComplete(
  { productID, quantity, associatedProducts }: SelectedPart,
  locationRequired: boolean,
): boolean {
  if (!productID) return (toNumber(quantity) ?? -1) >= 0;
  return associatedProducts.every(
    (row) =>
      (toNumber(row.requested) ?? 0) > 0 &&
      (!locationRequired || Boolean(row.stockroomPartID) || !needsPlace(row)),
  );
}

/** What the chosen places can't give. One of which too much was taken already gives nothing, and is owed nothing. */
export const shortages = (
  parts: readonly SelectedPart[],
): { productID: string | null; requested: number }[] =>
  parts
    .flatMap(({ associatedProducts }) => associatedProducts)
    .filter(({ stockroomPartID }) => stockroomPartID)
    .map(({ productID, requested, availableQty = 0 }) => ({
      productID,
      requested: toHundredths((requested ?? 0) - Math.max(availableQty, 0)),
    }))
    .filter(({ requested }) => requested > 0);
