/*
 * Turns what is done on a product's card into functions from one entry to the next, which `change`
 * of the caller applies. Nothing is held here: the entry and its rows stay with the caller. Edits
 * of a row first pass a check for a place that is already listed, while adding a row waits for the
 * new row before it touches the entry.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { attempt } from '@/app/kit/hooks/useAction';
import { translator } from '@/app/strings/translator';
import {
  addCheckoutLocation,
  type CheckoutChange,
  type CheckoutRow,
  type CheckoutRows,
  type CheckoutTarget,
  deleteLastCheckoutLocation,
  isDuplicateLocation,
  updateCheckoutContent,
} from './checkout';

const tellDuplicateLocation = () =>
  showAutoDismissAlert(
    translator('utils.alerts.title.duplicatelocation'),
    translator('utils.alerts.messages.duplicatelocation'),
  );

/**
 * What a product's card does to its rows. `change` gets a function of the entry as it is by then, `update` tells what
 * a change makes of one row.
 */
export function rowHandlers<Entry extends CheckoutRows>(
  entry: Entry,
  target: CheckoutTarget,
  change: (next: (entry: Entry) => Entry) => void,
  update = updateCheckoutContent,
) {
  const changeRows = (next: (rows: readonly CheckoutRow[]) => CheckoutRow[]) =>
    change((now) => ({ ...now, associatedProducts: next(now.associatedProducts) }));
  return {
    onValueUpdated(rowID: string, made: CheckoutChange) {
      // The check looks at the `entry` that the handlers were made with, so they have to be made
      // anew when it changes. A duplicate leaves all rows as they were.
      if (isDuplicateLocation(entry.associatedProducts, rowID, made)) tellDuplicateLocation();
      else
        changeRows((rows) =>
          rows.map((row) => (row.associatedProductID === rowID ? update(row, made) : row)),
        );
    },
    addLocation: () =>
      void attempt('ProductCheckoutItem.addLocation', async () => {
        // Awaited before `changeRows`, so that the row is appended to the rows as they are by then
        // and edits made meanwhile aren't lost.
        const row = await addCheckoutLocation(target);
        changeRows((rows) => [...rows, row]);
      }),
    deleteLocation: () => change(deleteLastCheckoutLocation),
  };
}
