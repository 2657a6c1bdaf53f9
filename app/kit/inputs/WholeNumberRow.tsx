import { ColumnType } from '@/KorvaneLib/Database/columns';
import { DetailInputSection, type DetailInputSectionProps } from './DetailInputSection';
import { useTypedText } from './useTypedText';

interface WholeNumberRowProps extends Omit<
  DetailInputSectionProps,
  'setValue' | 'accepts' | 'focusLostEvent'
> {
  /** Gets null for an empty field. */
  onChange: (number: number | null) => void;
}

/**
 * A row with a whole number to type, not below 0. A fraction is refused once it stands there: if the field only refused
 * the mark, the digits after it would join those before.
 */
export function WholeNumberRow({ value, onChange, ...row }: WholeNumberRowProps) {
  const typed = useTypedText(value, ColumnType.INTEGER, (number) => onChange(number as number | null));
  return (
    <DetailInputSection
      {...row}
      value={typed.value}
      accepts={(text) => /^\d*\.?\d*$/.test(text)}
      setValue={typed.onChangeText}
      focusLostEvent={typed.onBlur}
    />
  );
}
