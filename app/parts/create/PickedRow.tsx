/*
 * Shows a chosen value as a pressable form row and opens its picker on a press, keeping only
 * whether the picker is open; the choice itself belongs to the caller.
 */
import { useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import { ChoicePicker, type ChoicePickerProps } from '@/app/widgets/pickers/ChoicePicker';

/**
 * Callers can't pass onClose, since the row closes the picker itself. What isn't taken out for the
 * row goes on to the picker.
 */
interface PickedRowProps extends Omit<ChoicePickerProps, 'onClose'> {
  title: string;
  placeholder?: string;
  isReq?: boolean;
  disabled?: boolean;
}

/** A row of the form with its picker. */
export function PickedRow({ placeholder, isReq, disabled, ...picker }: PickedRowProps) {
  const [isPicking, setIsPicking] = useState(false);
  return (
    <>
      <DetailSection
        title={picker.title}
        value={picker.chosen}
        placeholderValue={placeholder}
        isReq={isReq}
        disabled={disabled}
        isRightIcon
        onPress={() => setIsPicking(true)}
      />
      {isPicking ? <ChoicePicker {...picker} onClose={() => setIsPicking(false)} /> : null}
    </>
  );
}
