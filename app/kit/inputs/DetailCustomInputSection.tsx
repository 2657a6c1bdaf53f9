import type { PropsWithChildren } from 'react';

import { Row } from '@/app/kit/layouts/boxes';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { ColumnType, type ColumnTypePair } from '@/KorvaneLib/Database/columns';
import { CustomTextInput } from './CustomTextInput';
import { type TypedValue, useTypedText } from './useTypedText';

interface DetailCustomInputSectionProps extends PropsWithChildren {
  title: string;
  value?: TypedValue;
  valueType?: ColumnTypePair;
  /** Gets the value in the column's type once nothing was typed for a moment. */
  onValueChanged?: (value: string | number | null) => void;
  isRequired?: boolean;
  isEditable?: boolean;
  isEmail?: boolean;
  maximumTextLength?: number;
}

/** A text field as wide as its row, in the type of the column that will hold it. Its children stand at the right end. */
export function DetailCustomInputSection({
  title,
  value,
  valueType = ColumnType.TEXT,
  onValueChanged,
  isRequired = false,
  isEditable,
  isEmail,
  maximumTextLength,
  children,
}: DetailCustomInputSectionProps) {
  const input = useTypedText(value, valueType, onValueChanged);
  return (
    <Row>
      {isRequired && (value ?? '') === '' ? (
        <FormRequiredView visible accessibilityLabel={`${title}-ReqView`} />
      ) : null}
      <CustomTextInput
        {...input}
        title={title}
        isEditable={isEditable}
        isEmail={isEmail}
        maximumLength={maximumTextLength}
      />
      {children}
    </Row>
  );
}
