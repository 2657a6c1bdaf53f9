import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { CustomTextInputMaterial } from './CustomTextInputMaterial';
import { withDecimalPoint } from './numbers';

interface QuantityFieldProps {
  /** Its title. */
  unit: string;
  testID?: string;
  /** Shown until something is typed. */
  quantity: string;
  isEditable?: boolean;
  /** Turns it red while it is empty. */
  showError?: boolean;
  /** Hears every keystroke that was taken. */
  onTyped?: (text: string) => void;
  /** Hears what was typed when the person goes on to something else. */
  onCommitted?: (text: string) => void;
}

/** A phone leaves the cursor in a field while buttons are pressed. Those deliver what waits, long before this delay. */
const FORGOTTEN_AFTER = 60_000;

const DECIMAL = /^\s*([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d{1,2})?)?\s*$/i;

/** How many of a unit are billed. Keystrokes that would make it no number are ignored. */
export function QuantityField({
  unit,
  testID = unit,
  quantity,
  isEditable = true,
  showError = false,
  onTyped,
  onCommitted,
}: QuantityFieldProps) {
  const [edited, setEdited] = useState<string | null>(null);
  const text = edited ?? quantity;
  const pending = usePendingWrite((typed: string) => onCommitted?.(typed), FORGOTTEN_AFTER);
  const change = (typed: string) => {
    const next = withDecimalPoint(typed).trim();
    if (!DECIMAL.test(next)) return;
    setEdited(next);
    pending.change(next);
    onTyped?.(next);
  };
  return (
    <CustomTextInputMaterial
      label={unit}
      testID={testID}
      value={text}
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
