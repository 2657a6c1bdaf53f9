import { useState } from 'react';

import { DetailInputSection } from './DetailInputSection';
import { isQuantityText } from './numbers';

interface QuantityRowProps {
  title: string;
  /** What the field starts with; from then on the text is its own, so that "2." can go on to be "2.5". */
  initial?: number | null;
  unit?: string | null;
  /** Without one it is marked while the field is empty. */
  isRequired?: boolean;
  /** Gets null for an empty field, and NaN for a lone point. */
  onChange: (quantity: number | null) => void;
}

/** A quantity of parts to type. A key that would make it anything else is refused. */
export function QuantityRow({ title, initial, unit, isRequired, onChange }: QuantityRowProps) {
  const [text, setText] = useState(initial ? String(initial) : '');
  return (
    <DetailInputSection
      title={title}
      value={text}
      valueType={unit}
      placeholder="0"
      isReq={isRequired ?? text === ''}
      // A planned quantity may come with more decimals than can be typed: it can still be shortened.
      accepts={(typed) => isQuantityText(typed) || text.startsWith(typed)}
      setValue={(typed) => {
        setText(typed);
        onChange(typed === '' ? null : Number(typed));
      }}
    />
  );
}
