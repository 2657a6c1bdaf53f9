import { shownNumber } from '@/app/strings/decimalMark';
import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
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
  const { value: place } = useRead(
    async () => (id ? tables.StockroomPartTable.getStockroomPart(id) : null),
    [id],
  );
  const [isPicking, setIsPicking] = useState(false);
  const close = () => setIsPicking(false);
  const name = place?.stockroomName || stockroomDetails?.stockroomName;
  const available = place ? availableAt(place) : 0;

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
            value={{ name: shownNumber(available) }}
            error={Boolean(place) && wanted > 0 && !reaches(available, wanted)}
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
