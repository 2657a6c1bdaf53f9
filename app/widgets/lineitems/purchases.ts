import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { LineItem } from './records';

/** Something that was bought at the job site, with the photos of its receipts. */
export interface Purchase extends LineItem {
  /** The name of its unit. */
  unit?: string;
}

export const isValidPurchase = ({ specialInstructions, quantity, costPerUnit }: Purchase): boolean =>
  Boolean(specialInstructions?.trim()) && toNumber(quantity) !== null && toNumber(costPerUnit) !== null;

/** With the record that stored part line items bring along. */
export function asPartLineItem(purchase: Purchase): LineItem {
  const { billAsTypeID, specialInstructions, costPerUnit, quantity, unit } = purchase;
  const part = {
    id: billAsTypeID,
    name: specialInstructions,
    number: '',
    price: costPerUnit,
    quantity,
    unit,
    specialInstructions,
    imageID: null,
  };
  return { ...purchase, part: JSON.stringify(part) };
}
