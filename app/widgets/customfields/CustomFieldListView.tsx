/*
 * Lists custom fields, each with the editor that its data type calls for: a lookup list, a date or
 * time picker, or a plain input. An editor reports a bare answer; the list puts it into a copy of
 * the field's value, marks that as `edited` and hands it on with the field. The list keeps no
 * values, so the caller must pass the changed `customFieldData` back in. Without a handler
 * `onChange` is undefined, and that is what disables the editors.
 */
import dayjs, { type Dayjs } from 'dayjs';

import { CustomFieldDataTypes } from '@/app/constants/customFields';
import { DATE_SLASH_FORMAT, JUST_TIME_FORMAT } from '@/app/constants/formats';
import { InputTypes } from '@/app/constants/inputs';
import { DetailDateTimeSection } from '@/app/kit/dates/DetailDateTimeSection';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { Divider } from '@/app/kit/layouts/dividers';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { isSet } from '@/KorvaneLib/Database/conversions';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import { CustomLookupValueDropdown } from './CustomLookupValueDropdown';

type Answer = FieldValueView['value'];

interface CustomFieldListViewProps {
  customFieldData?: readonly CustomFieldView[] | null;
  showAnsweredOnly?: boolean;
  /** Gets the field and its new value, to keep and to save. Without it the fields can only be read. */
  fieldValueChangedEvent?: (field: CustomFieldView, fieldValue: FieldValueView) => void;
}

/**
 * Null, undefined and the empty text count as unanswered; the number 0 is an answer.
 */
const isAnswered = ({ fieldValue }: CustomFieldView): boolean => (fieldValue.value ?? '') !== '';

/** Stored dates and times keep one form in every language. */
function readAnswer(answer: Answer, format: string): Dayjs | null {
  // A missing answer becomes the empty text, which dayjs reads as invalid, so it ends as null like
  // any unreadable one.
  const read = dayjs(String(answer ?? ''), format);
  return read.isValid() ? read : null;
}

interface FieldEditorProps {
  field: CustomFieldView;
  onChange?: (answer: Answer) => void;
}

function FieldEditor({ field, onChange }: FieldEditorProps) {
  const { name, dataType, fieldValue } = field;
  const title = name ?? '';
  const isRequired = isSet(field.required);
  // The answer is the picked row's `value`, not its display text. An emptied selection arrives as
  // an empty list and sets the answer to null.
  if (dataType === CustomFieldDataTypes.LIST) {
    return (
      <CustomLookupValueDropdown
        customFieldViewWithValue={field}
        disabled={!onChange}
        onChange={([picked]) => onChange?.(picked?.value ?? null)}
      />
    );
  }
  if (dataType === CustomFieldDataTypes.DATE || dataType === CustomFieldDataTypes.TIME) {
    const isDate = dataType === CustomFieldDataTypes.DATE;
    // The same format reads the stored text and writes the picked one. Were the two to differ, a
    // saved answer might not be read back.
    const format = isDate ? DATE_SLASH_FORMAT : JUST_TIME_FORMAT;
    return (
      <DetailDateTimeSection
        title={title}
        inputType={isDate ? InputTypes.DATE : InputTypes.TIME}
        value={readAnswer(fieldValue.value, format)}
        isReq={isRequired}
        disabled={!onChange}
        onValueChangedEvent={(picked) => onChange?.(picked.format(format))}
      />
    );
  }
  // Any other data type ends here, unknown ones included, and is edited as text unless it is a
  // number.
  return (
    <DetailCustomInputSection
      title={title}
      value={fieldValue.value}
      valueType={dataType === CustomFieldDataTypes.NUMBER ? ColumnType.REAL : ColumnType.TEXT}
      isRequired={isRequired}
      isEditable={Boolean(onChange)}
      onValueChanged={onChange}
    />
  );
}

/** The fields that a company has added to its records, with the entity's values. */
export const CustomFieldListView = ({
  customFieldData,
  showAnsweredOnly = false,
  fieldValueChangedEvent,
}: CustomFieldListViewProps) => (
  <MapBase
    data={showAnsweredOnly ? customFieldData?.filter(isAnswered) : customFieldData}
    keyExtractor={({ customFieldID }) => customFieldID ?? ''}
    ItemSeparatorComponent={Divider}
    renderItem={({ item: field }) => (
      <FieldEditor
        field={field}
        onChange={
          fieldValueChangedEvent &&
          ((value) => fieldValueChangedEvent(field, { ...field.fieldValue, value, edited: true }))
        }
      />
    )}
  />
);
