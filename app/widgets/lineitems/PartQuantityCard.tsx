/*
 * Puts a quantity field between a line item and its caller, relaying what is typed and what is
 * committed. When editing isn't allowed, the same field is shown out of reach under a press target
 * that explains why with an alert.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { StyleSheet, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Pressable } from '@/app/kit/controls/Pressable';
import { QuantityField } from '@/app/kit/inputs/QuantityField';
import { useAppDispatch } from '@/app/store/hooks';
import { updatePartEmptyQuantityActionCreator } from '@/app/store/serviceTicketActions';
import { textsOf } from '@/app/strings/translator';

interface PartQuantityCardProps {
  /** Of the line item. */
  id: string;
  unit: string;
  /** To begin with. */
  quantity: string;
  isEditable: boolean;
  /** Gives false when it couldn't be stored. */
  partQuantityChanged?: (quantity: string, id: string) => unknown;
  /** An empty field turns red and holds up the service ticket. */
  showError?: boolean;
  /** Hears each text that is typed, and null once it was handed over. */
  partsQuantityUpdate?: (quantity: string | null) => void;
}

function tellDisabled(): void {
  const text = textsOf('scenes.jobs.jobassignment');
  showAutoDismissAlert(text('contentdisabledheader'), text('contentdisabledmessage'));
}

export function PartQuantityCard({
  id,
  unit,
  quantity,
  isEditable,
  partQuantityChanged,
  showError = false,
  partsQuantityUpdate,
}: PartQuantityCardProps) {
  const dispatch = useAppDispatch();
  const field = (
    <QuantityField
      unit={unit}
      quantity={quantity}
      isEditable={isEditable}
      showError={showError}
      onTyped={(text) => {
        partsQuantityUpdate?.(text);
        // Clearing the field is flagged in the store while typing, without waiting for the commit.
        if (showError && text === '') dispatch(updatePartEmptyQuantityActionCreator(true));
      }}
      onCommitted={(text) => {
        // The text is handed over before null reports that nothing is pending. The result isn't
        // awaited: if it is a promise, null goes out before it settles. It is returned so that the
        // field can learn of a false.
        const stored = partQuantityChanged?.(text, id);
        partsQuantityUpdate?.(null);
        return stored;
      }}
    />
  );
  return isEditable ? (
    field
  ) : (
    <Pressable aria-label={`${shownNumber(quantity)} ${unit}`} onPress={tellDisabled}>
      <View style={styles.untouchable}>{field}</View>
    </Pressable>
  );
}

/**
 * Lets touches pass through the field to the `Pressable` around it; otherwise the field could take
 * them and `tellDisabled` wouldn't run.
 */
const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
