/*
 * Wraps QuantityField for billing quantities: it supplies the unit label, turns the quantity into
 * text (null becomes '') and passes on edits and commits. It stores nothing itself; the caller
 * does that in `onChanged`.
 */
import { View } from 'react-native';

import { QuantityField } from '@/app/kit/inputs/QuantityField';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppDispatch } from '@/app/store/hooks';
import { updateLaborEmptyQuantityActionCreator } from '@/app/store/serviceTicketActions';
import { translator } from '@/app/strings/translator';

interface BillingQuantityFieldProps {
  quantity: number | string | null | undefined;
  unitName: string | null | undefined;
  isEditable: boolean;
  showError: boolean;
  /** Gets each edit, and null after `onChanged`. */
  onTyped?: (text: string | null) => void;
  /** The field was left after an edit, or a button was pressed. */
  onChanged: (text: string) => void;
}

/** How much of a line item is billed. */
export function BillingQuantityField({
  quantity,
  unitName,
  isEditable,
  showError,
  onTyped,
  onChanged,
}: BillingQuantityFieldProps) {
  const dispatch = useAppDispatch();
  return (
    <View style={globalSS.ml8}>
      <QuantityField
        testID="Billing Quantity"
        unit={unitName || translator('scenes.jobs.jobassignment.billablequantity')}
        quantity={String(quantity ?? '')}
        isEditable={isEditable}
        showError={showError}
        onTyped={(text) => {
          onTyped?.(text);
          // Reports an emptied quantity to the store, but only where errors are shown. A field
          // that was empty from the start isn't reported until it is edited.
          if (showError && text === '') dispatch(updateLaborEmptyQuantityActionCreator(true));
        }}
        onCommitted={(text) => {
          // The commit is handed over first, so the caller already has the value when null tells
          // it to drop the typed text.
          onChanged(text);
          onTyped?.(null);
        }}
      />
    </View>
  );
}
