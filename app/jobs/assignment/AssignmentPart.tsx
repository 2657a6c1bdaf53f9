/*
 * Shows the part from the route params, overlaid with the quantity, instructions and rate of the
 * stored line item, so that saved edits appear although the params stay the same.
 */
import { useState } from 'react';

import { PartDetailsCard } from '@/app/widgets/lineitems/PartDetailsCard';
import type { PartRecord } from '@/app/widgets/lineitems/records';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { EditOnsitePurchase } from './EditOnsitePurchase';
import { saveBillingQty } from './readAssignment';

/** The card of a stored part line item, with the editor of a purchase. */
export function AssignmentPart({ part, lineItem }: { part: PartRecord; lineItem: AssignmentRow }) {
  const [isEditing, setEditing] = useState(false);
  const close = () => setEditing(false);
  const { quantity, rate, specialInstructions } = lineItem;
  // The rate when the card was first drawn. The part keeps its own price until the stored rate
  // differs from this: with 40 at first and 45 after an edit, `price` becomes 45.
  const [rateAtFirst] = useState(rate);
  return (
    <>
      <PartDetailsCard
        part={{
          ...part,
          quantity: String(quantity ?? ''),
          specialInstructions: specialInstructions ?? '',
          ...(rate !== rateAtFirst && { price: rate }),
        }}
        lineItem={lineItem}
        isEditable={!lineItem.serviceTicketID}
        billingQuantityChangedEvent={saveBillingQty}
        onsitePurchaseClicked={() => setEditing(true)}
      />
      {isEditing ? <EditOnsitePurchase assignment={lineItem} cancelEvent={close} saveEvent={close} /> : null}
    </>
  );
}
