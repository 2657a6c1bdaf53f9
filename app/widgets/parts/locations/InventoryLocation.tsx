import { shownNumber } from '@/app/strings/decimalMark';
import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { toHundredths } from '@/app/kit/inputs/numbers';
import { Divider } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { availableAt, reaches } from '@/app/widgets/parts/quantities';
import { tables } from '@/KorvaneLib/Database/registry';
import type { LocationChoice } from './locationSections';
import { PartLocationSelectionList } from './PartLocationSelectionList';

interface InventoryLocationProps {
  productID: string | null;
  /** What isn't given of the place is read. */
  stockroomDetails?: { stockroomPartID?: string | null; stockroomName?: string | null } | null;
  onValueUpdated?: (choice: LocationChoice) => void;
  locationRequired?: boolean;
  disabled?: boolean;
  showAvailability?: boolean;
  /** How much is wanted from there. More than is available shows as an error, and may be right: somebody counted wrong. */
  wanted?: number;
}

/** Until a place is chosen, all places of the part count, as on its page. One that isn't on the device has no figure. */
async function readStock(productID: string | null, stockroomPartID: string | null | undefined) {
  if (stockroomPartID) {
    const place = await tables.StockroomPartTable.getStockroomPart(stockroomPartID);
    return { place, available: place && availableAt(place) };
  }
  const part = productID ? await tables.Products.getProductDetails(productID) : null;
  const total = part?.totalAvailable ?? null;
  return { place: null, available: total === null ? null : toHundredths(total) };
}

/** The place that a part is taken from, and what is available there: as stored, whatever the open screen takes. */
export function InventoryLocation({
  productID,
  stockroomDetails,
  onValueUpdated,
  locationRequired = true,
  disabled = false,
  showAvailability = true,
  wanted = 0,
}: InventoryLocationProps) {
  const id = stockroomDetails?.stockroomPartID;
  const { value: stock } = useRead(() => readStock(productID, id), [productID, id]);
  const [isPicking, setIsPicking] = useState(false);
  const close = () => setIsPicking(false);
  const name = stock?.place?.stockroomName || stockroomDetails?.stockroomName;
  const available = stock?.available ?? null;

  return (
    <>
      <DetailSection
        title={translator('scenes.tools.checkout.location')}
        value={{ name: name || (disabled ? '(None)' : '') }}
        isReq={locationRequired}
        isRightIcon={!disabled}
        onPress={disabled ? undefined : () => setIsPicking(true)}
      />
      {showAvailability ? (
        <>
          <Divider />
          <DetailSection
            title={translator('scenes.tools.purchaseorderrequests.available')}
            value={{ name: available === null ? '' : shownNumber(available) }}
            showDefaultValue={false}
            error={Boolean(stock?.place) && wanted > 0 && !reaches(available ?? 0, wanted)}
          />
        </>
      ) : null}
      {isPicking && productID ? (
        <RenderModalView onBackPressed={close}>
          <PartLocationSelectionList
            partID={productID}
            selectedLocation={{ id }}
            onCancelPressed={close}
            onLocationSelected={(choice) => {
              close();
              onValueUpdated?.(choice);
            }}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}
