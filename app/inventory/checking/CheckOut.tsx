/*
 * Collects the parts to take out for a task or a job, stores them, and stays until the upload is
 * settled or can't be waited for. A part comes from the route, the search list or a scanned code;
 * all three go through `add`, which makes an entry and merges it into the state. `CheckoutCards`
 * then edits the entries. A successful submit sets `storedIDs`, and from there on that state
 * drives the rest: it puts the overlay up, starts the watch on the upload and lets the timer leave
 * the screen.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { tellMissingFields } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { InventoryRoute } from '@/app/constants/routes';
import { CodeWindow, tellAboutCode } from '@/app/inventory/CodeWindow';
import type { FlowPart } from '@/app/inventory/InventoryFlow';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { StatusModal, SuccessModal } from '@/app/kit/windows/StatusModal';
import { textsOf, translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import {
  type CheckoutEntry,
  getTotalCheckout,
  validateCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { CheckoutCards } from '@/app/widgets/parts/checkout/CheckoutCards';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { getEtityDetailsFromScanCode } from '@/app/widgets/scanner/getEtityDetailsFromScanCode';
import { tables } from '@/KorvaneLib/Database/registry';
import { fetchTables } from '@/KorvaneLib/server/downloads';
import { CheckPage, type CheckParams, WorkCard } from './CheckPage';
import { newEntry, withEntry } from './checkOutEntries';
import { useIsUploaded } from './useIsUploaded';

declare global {
  interface RouteParams {
    [InventoryRoute.CHECK_OUT]: CheckParams;
  }
}

const text = textsOf('scenes.tools.inventory');

/** Milliseconds for which the success is shown. */
const SUCCESS_TIME = 3000;

/** Tells the person, and gives null, when the code leads to no part on this device. */
async function getProductDetailsFromCode(code: string): Promise<FlowPart | null> {
  const scanned = await getEtityDetailsFromScanCode(code);
  if (!scanned) return null;
  // A result of type `Products` without an entity falls through to the message about a missing
  // part.
  if (scanned.type === 'Products' && scanned.entity) return scanned.entity;
  tellAboutCode(scanned.type === 'Asset' ? 'qrassetmessage' : 'missingproduct');
  return null;
}

/** Takes parts out of stock for a task or a job, planned or not. */
export function CheckOut({
  navigation,
  route: { params: work },
}: ScreenProps<typeof InventoryRoute.CHECK_OUT>) {
  const { selectedProduct } = work;
  const [entries, setEntries] = useState<readonly CheckoutEntry[]>([]);
  const [isScanning, setIsScanning] = useState(false);
  const [storedIDs, setStoredIDs] = useState<string[] | null>(null);
  const isOnline = useHookInternetReachable();

  // Takes null too, so that the outcome of a scan can be passed on unchecked: without a part there
  // is no entry, and the state stays as it is. The entry is made asynchronously, hence the updater
  // function: it merges into the entries of that moment, not those of the tap.
  const add = (part: FlowPart | null | undefined) =>
    attempt('CheckOut.add', async () => {
      const entry = part && (await newEntry(work, part));
      if (entry) setEntries((now) => withEntry(now, entry));
    });
  const begin = useEffectEvent(() => {
    void add(selectedProduct);
    // A customer may have signed for it already. Nobody waits for that: what has come by the submit counts.
    if ('job' in work) void fetchTables([tables.Assignments, tables.AssociatedProducts]);
  });
  // Runs on mount alone. A second run would add the preselected part again, and `withEntry` would
  // give it one more place.
  useEffect(() => begin(), []);

  // One entry with a total above 0 is enough. Until then the cards are told that a quantity is
  // required.
  const isTyped = entries.some(({ associatedProducts }) => getTotalCheckout(associatedProducts) > 0);
  const [onSubmitPressed] = useAction('CheckOut.submit', async () => {
    if (!isTyped || !validateCheckout(entries)) return tellMissingFields();
    await checkoutInventory(entries);
    // Reached just when `checkoutInventory` has succeeded; after a failure no overlay appears and
    // the entries are still there. The ids are those of the new check-out rows, one for each
    // place, not one for each part.
    setStoredIDs(entries.flatMap((entry) => entry.associatedProducts.map((row) => row.associatedProductID)));
  });

  // The entry of a preselected part came without the person's doing, so it doesn't count as input:
  // with one the limit is 1, otherwise 0.
  const isBegun = entries.length > (selectedProduct ? 1 : 0);
  useUnsavedInput(storedIDs ? undefined : isBegun || isTyped);

  // Without a signal there is nothing to wait for.
  const isUploaded = useIsUploaded(storedIDs);
  useEffect(() => {
    // Online, null means that the upload is still open, so the screen waits. Offline it leaves at
    // once, as it does when `isUploaded` is false; true leaves the success up for 3000 ms. The
    // cleanup drops a timer whose conditions have changed.
    if (!storedIDs || (isOnline && isUploaded === null)) return undefined;
    const timer = setTimeout(() => navigation.popToTop(), isUploaded ? SUCCESS_TIME : 0);
    return () => clearTimeout(timer);
  }, [navigation, storedIDs, isOnline, isUploaded]);

  const overlay = isUploaded ? (
    <SuccessModal message={text('checkedout')} accessibilityLabel={text('checkedout')} />
  ) : (
    <StatusModal message={text('checkingout')} size="large" />
  );
  // This screen stays mounted below the list, so the callback can still add to its entries.
  const search = () =>
    navigation.push(InventoryRoute.INVENTORY_LIST, { onProductSelected: (part) => void add(part) });
  const addButton = (testID: string, iconName: string, onPress: () => void) => (
    <Button
      testID={testID}
      text={translator('scenes.common.part.addpart')}
      iconName={iconName}
      onPress={preventDoubleTap(onPress)}
      style={globalSS.flex1}
    />
  );

  return (
    <CheckPage
      onSubmit={entries.length > 0 ? onSubmitPressed : undefined}
      overlay={storedIDs ? overlay : null}
    >
      <CheckoutCards
        entries={entries}
        onChange={setEntries}
        quantityRequired={!isTyped}
        header={
          <>
            <WorkCard work={work} />
            {selectedProduct ? null : (
              <Row style={styles.buttons}>
                {addButton('Search Part', Images.MAGNIFY, search)}
                {addButton('Scan Part', Images.QRCODE_SCAN, () => setIsScanning(true))}
              </Row>
            )}
          </>
        }
      />
      {isScanning ? (
        <CodeWindow
          onCode={(code) => getProductDetailsFromCode(code).then(add)}
          onClose={() => setIsScanning(false)}
        />
      ) : null}
    </CheckPage>
  );
}

const styles = StyleSheet.create({ buttons: { gap: 16, marginTop: 16 } });
