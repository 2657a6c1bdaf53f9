import { type ReactNode, useEffect, useState } from 'react';

import { showAutoDismissAlert, tellMissingFields } from '@/app/constants/alerts';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { textsOf, translator } from '@/app/strings/translator';
import {
  type CheckoutEntry,
  getTotalCheckout,
  isShort,
  takenText,
  validateCheckout,
  withNewsOfOthers,
} from '@/app/widgets/parts/checkout/checkout';
import { CheckoutCards } from '@/app/widgets/parts/checkout/CheckoutCards';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { tables } from '@/KorvaneLib/Database/registry';
import { fetchTables } from '@/KorvaneLib/server/downloads';
import { showAlert } from '@/platform/alerts';

export interface CheckoutEvents {
  /** All that is planned must be taken, or be planned as it was taken. */
  validateQuantities?: boolean;
  cancelCheckoutEvent: () => void;
  /** Comes when everything is stored. */
  checkoutCompleteEvent: () => void;
}

interface PlannedCheckoutProps extends CheckoutEvents {
  /** Asked at the opening, and before anything is stored. */
  readEntries: () => Promise<CheckoutEntry[]>;
  /** Plans no more than was taken. Without it, all must be taken. */
  planAsTaken?: () => Promise<void>;
  header?: ReactNode;
}

const text = textsOf('utils.alerts');

/** Tells of what less was taken than is planned. Where the plan may be corrected, it asks, and gives whether to go on. */
async function mayTakeLess(short: readonly CheckoutEntry[], canCorrect: boolean): Promise<boolean> {
  const parts = short.map(
    ({ product, associatedProducts, quantity, unitOfMeasureName }) =>
      `${product.name ?? ''}: ${takenText(getTotalCheckout(associatedProducts), quantity, unitOfMeasureName)}`,
  );
  const goOn = { text: translator('global.continue') };
  const answer = await showAlert({
    title: text('title.lesstaken'),
    message: [...parts, ...(canCorrect ? ['', text('messages.planastaken')] : [])].join('\n'),
    buttons: canCorrect ? [{ text: translator('global.cancel') }, goOn] : [{ text: translator('global.ok') }],
    dismissable: false,
  });
  return answer === goOn;
}

/** The page on which planned parts are checked out, be it for tasks or for a job. */
export function PlannedCheckout(props: PlannedCheckoutProps) {
  const { validateQuantities = false, header } = props;
  const { value: opening, error, again } = useReadOnce(props.readEntries);
  const [edited, setEdited] = useState<readonly CheckoutEntry[]>();
  const [timesRenewed, setTimesRenewed] = useState(0);
  const entries = edited ?? opening;

  // Nobody waits for this: what has come by the submit counts.
  useEffect(() => void fetchTables([tables.AssociatedProducts]), []);

  const [checkout] = useAction('PlannedCheckout.checkout', async () => {
    if (!entries) return;
    const short = validateQuantities ? entries.filter(isShort) : [];
    if (!validateCheckout(entries)) return tellMissingFields();
    const renewed = withNewsOfOthers(entries, await props.readEntries());
    if (renewed.some((entry) => !entries.includes(entry))) {
      setEdited(renewed);
      setTimesRenewed(timesRenewed + 1);
      return showAutoDismissAlert(text('title.checkedoutmeanwhile'), text('messages.checkedoutmeanwhile'));
    }
    if (short.length > 0 && !(await mayTakeLess(short, Boolean(props.planAsTaken)))) return;
    await checkoutInventory(entries);
    if (short.length > 0) await props.planAsTaken?.();
    props.checkoutCompleteEvent();
  });

  return (
    <RenderSaveHeaderPage
      title={translator('scenes.tools.inventory.checkout')}
      formModalHeaderProps={{ labelRight: translator('scenes.tools.inventory.submit') }}
      input={entries}
      onCancelPressed={preventDoubleTap(props.cancelCheckoutEvent)}
      onSavePressed={checkout}
      saveEnabled={Boolean(entries)}
    >
      {entries ? (
        <CheckoutCards
          key={timesRenewed}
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
