import { type ReactNode, useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { translator } from '@/app/strings/translator';
import { type CheckoutEntry, validateCheckout } from '@/app/widgets/parts/checkout/checkout';
import { CheckoutCards } from '@/app/widgets/parts/checkout/CheckoutCards';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';

export interface CheckoutEvents {
  /** All that is planned must be taken. */
  validateQuantities?: boolean;
  cancelCheckoutEvent: () => void;
  /** Comes when everything is stored. */
  checkoutCompleteEvent: () => void;
}

interface PlannedCheckoutProps extends CheckoutEvents {
  /** Asked once, at the opening. */
  readEntries: () => Promise<CheckoutEntry[]>;
  header?: ReactNode;
}

/** The page on which planned parts are checked out, be it for tasks or for a job. */
export function PlannedCheckout(props: PlannedCheckoutProps) {
  const { validateQuantities = false, header } = props;
  const { value: opening, error, again } = useReadOnce(props.readEntries);
  const [edited, setEdited] = useState<readonly CheckoutEntry[]>();
  const [isStored, setIsStored] = useState(false);
  const entries = edited ?? opening;

  const [checkout, busy] = useAction('PlannedCheckout.checkout', async () => {
    if (!entries) return;
    if (!validateCheckout(entries, validateQuantities)) return tellMissingFields();
    await checkoutInventory(entries);
    setIsStored(true);
    props.checkoutCompleteEvent();
  });

  return (
    <RenderSaveHeaderPage
      title={translator('scenes.tools.inventory.checkout')}
      formModalHeaderProps={{ labelRight: translator('scenes.tools.inventory.submit') }}
      input={entries}
      onCancelPressed={preventDoubleTap(props.cancelCheckoutEvent)}
      onSavePressed={checkout}
      saveEnabled={Boolean(entries) && !busy && !isStored}
    >
      {entries ? (
        <CheckoutCards
          entries={entries}
          onChange={(next) => setEdited((now) => next(now ?? entries))}
          validateQuantities={validateQuantities}
          header={header}
        />
      ) : (
        <ReadState error={error} again={again} />
      )}
    </RenderSaveHeaderPage>
  );
}
