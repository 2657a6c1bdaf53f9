/*
 * Turns a part's details into titled texts in a fixed order: the available and reserved quantities
 * and the rating are there for each part, the others when they have a value.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { formatQuantity, toHundredths } from '@/app/kit/inputs/numbers';
import { type TextIn, textsOf } from '@/app/strings/translator';
import type { ProductDetails } from '@/KorvaneLib/Database/tables/inventory/productQueries';

const text = textsOf('scenes.tools.inventorydetails');

/** What a part's page tells of it. A part that lies nowhere has no available quantity, not one of 0. */
export function partFacts(part: ProductDetails): { title: string; value: string }[] {
  // Gives a list of one or none, so that spreading it below adds a fact or leaves no gap. An empty
  // string counts as not set.
  const ifSet = (title: TextIn<'scenes.tools.inventorydetails'>, value: string | null) =>
    value ? [{ title: text(title), value }] : [];
  return [
    {
      title: text('availableqty'),
      value: part.totalAvailable === null ? '' : shownNumber(toHundredths(part.totalAvailable)),
    },
    { title: text('reservedqty'), value: shownNumber(formatQuantity(part.totalReserved ?? 0)) },
    ...ifSet('description', part.description),
    ...ifSet('unitsofmeasure', part.uom),
    { title: text('rating'), value: String(part.starRating ?? 0) },
    ...ifSet('type', part.ptName),
    ...ifSet('family', part.pfName),
    ...ifSet('packagestyle', part.psDesc),
  ];
}
