import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { shownNumber } from '@/app/strings/decimalMark';
import { UNTIL_LEFT, usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { useTypedOver } from '@/app/kit/hooks/useTypedOver';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { CustomTextInputMaterial } from './CustomTextInputMaterial';
import { acceptedText, convertToType, withDecimalPoint } from './numbers';

interface QuantityFieldProps {
  /** Its title. */
  unit: string;
  testID?: string;
  /** As it is stored. */
  quantity: string;
  isEditable?: boolean;
  /** Turns it red while it is empty. */
  showError?: boolean;
  /** Hears every keystroke that was taken. */
  onTyped?: (text: string) => void;
  /**
   * Hears what was typed when the person goes on to something else. Gives false when it couldn't be stored. The unit may
   * change under the typing, and a number means nothing without it: both are those of the first key.
   */
  onCommitted?: (text: string) => unknown;
}

const DECIMAL = /^([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d{1,2})?|\.)?$/i;

const numberIn = (text: string) => convertToType(text, ColumnType.REAL) as number | null;

/** How many of a unit are billed. Keystrokes that would make it no number are ignored. */
export function QuantityField({
  testID,
  quantity,
  isEditable = true,
  showError = false,
  onTyped,
  ...given
}: QuantityFieldProps) {
  const [begun, setBegun] = useState<Pick<QuantityFieldProps, 'unit' | 'onCommitted'> | null>(null);
  const { unit, onCommitted } = begun ?? given;
  const typed = useTypedOver(numberIn(quantity));
  const text = typed.text ?? quantity;
  const pending = usePendingWrite((next: { text: string; commit: typeof onCommitted }) => {
    setBegun(null);
    return typed.handOn(next.text, numberIn(next.text), () => next.commit?.(next.text));
  }, UNTIL_LEFT);
  const change = (keyed: string) => {
    const next = acceptedText(withDecimalPoint(keyed).trim(), (text) => DECIMAL.test(text));
    if (next === null) return;
    typed.type(next);
    setBegun({ unit, onCommitted });
    // A point alone is the beginning of a number, and none yet.
    const number = next === '.' ? '' : next;
    pending.change({ text: number, commit: onCommitted });
    onTyped?.(number);
  };
  return (
    <CustomTextInputMaterial
      label={unit}
      testID={testID ?? unit}
      value={shownNumber(text)}
      inputMode="decimal"
      readOnly={!isEditable}
      error={showError && text === ''}
      onChangeText={change}
      onBlur={() => void pending.flush()}
      style={styles.field}
    />
  );
}

const styles = StyleSheet.create({ field: { width: 104 } });
