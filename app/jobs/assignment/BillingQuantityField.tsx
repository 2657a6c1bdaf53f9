import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { withDecimalPoint } from '@/app/kit/inputs/numbers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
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
  /** The field was left after an edit. */
  onChanged: (text: string) => void;
}

const EMPTY_OR_NUMBER = /^([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)?$/i;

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
  const [typed, setTyped] = useState<string | null>(null);
  const isChanged = useRef(false);
  const value = typed ?? String(quantity ?? '');

  const isMissing = showError && value === '';
  useEffect(() => {
    if (isMissing) dispatch(updateLaborEmptyQuantityActionCreator(true));
  }, [isMissing, dispatch]);

  const change = (edit: string) => {
    const next = withDecimalPoint(edit).trim();
    if (!EMPTY_OR_NUMBER.test(next) || !Number.isFinite(Number(next))) return;
    setTyped(next);
    isChanged.current = true;
    onTyped?.(next);
  };
  const leave = () => {
    if (!isChanged.current) return;
    isChanged.current = false;
    onChanged(value);
    onTyped?.(null);
  };

  const color = isMissing ? globalStyles.colorError : globalStyles.colorBlack;
  return (
    <View style={[styles.field, { borderBottomColor: color }, !isEditable && styles.disabled]}>
      <Text numberOfLines={1} style={[globalSS.fs2, { color }]}>
        {unitName}
      </Text>
      <TextInput
        testID="Billing Quantity"
        accessibilityLabel={unitName || translator('scenes.jobs.jobassignment.billablequantity')}
        value={value}
        onChangeText={change}
        onBlur={leave}
        editable={isEditable}
        keyboardType="numeric"
        style={[styles.input, { color }, noOutline]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { width: 88, marginLeft: 8, borderBottomWidth: 1 },
  disabled: { opacity: 0.5 },
  // The label lies over the upper edge of the room that takes the tap.
  input: { ...globalSS.fs3, minHeight: TOUCH_SIZE, marginTop: -6, padding: 0 },
});
