import { useState } from 'react';

import { shownNumber } from '@/app/strings/decimalMark';
import { usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { ColumnType, type ColumnTypePair } from '@/KorvaneLib/Database/columns';
import { convertToType } from './numbers';
import { refuseNumber } from './refuseNumber';

export type TypedValue = string | number | boolean | null | undefined;

/** Milliseconds without typing after which a value is handed on. */
const PAUSE = 400;

const textOf = (value: TypedValue): string => (value === null || value === undefined ? '' : String(value));

const isNumber = (type: ColumnTypePair): boolean => type === ColumnType.INTEGER || type === ColumnType.REAL;

/**
 * What a text input needs whose owner holds a value of a column's type. "2." is 2 for the owner and goes on to be
 * "2.5" here: the text takes its normal form only when the field is left, or when the owner changed the value himself.
 */
export function useTypedText(
  value: TypedValue,
  type: ColumnTypePair,
  onValueChanged: ((value: string | number | null) => void) | undefined,
) {
  const given = textOf(value);
  // What was handed on and hasn't come back yet stands in `awaited`.
  const [held, setHeld] = useState({ given, text: given, awaited: [] as string[] });
  if (held.given !== given) {
    const place = held.awaited.indexOf(given);
    setHeld(
      place < 0
        ? { given, text: given, awaited: [] }
        : { given, text: held.text, awaited: held.awaited.slice(place + 1) },
    );
  }

  const pending = usePendingWrite((text: string) => {
    // Only now: at "12." nobody knows yet what follows.
    if (type === ColumnType.INTEGER && parseFloat(text) % 1) {
      refuseNumber(shownNumber(text));
      return setHeld((current) => ({ ...current, text: given }));
    }
    const converted = convertToType(text, type);
    setHeld((current) => ({ ...current, awaited: [...current.awaited, textOf(converted)] }));
    onValueChanged?.(converted);
  }, PAUSE);

  return {
    value: held.text,
    keyboardType: isNumber(type) ? ('numeric' as const) : ('default' as const),
    onChangeText: (text: string) => {
      setHeld((current) => ({ ...current, text }));
      pending.change(text);
    },
    onBlur: () => {
      void pending.flush();
      setHeld((current) => ({ ...current, text: textOf(convertToType(current.text, type)) }));
    },
  };
}
