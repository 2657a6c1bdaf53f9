import { toHundredths } from '@/app/kit/inputs/numbers';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/** What is no number counts as nothing. */
export const sumOf = (quantities: readonly unknown[]): number =>
  roundQuantity(quantities.reduce<number>((sum, quantity) => sum + (toNumber(quantity) ?? 0), 0));

/** 0.7 and 0.1 do reach 0.8. */
export const reaches = (total: number, required: number | null): boolean =>
  toHundredths(total) >= toHundredths(required ?? 0);

/** What lies at a place and is promised to nobody. Below 0 where more was taken than was there. */
export const availableAt = (place: { quantity: number | null; reserved: number | null }): number =>
  toHundredths((place.quantity ?? 0) - (place.reserved ?? 0));
