import { useState } from 'react';

import { isSame } from '@/app/kit/hooks/isSame';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';

export type FieldsChange = (fields: readonly CustomFieldView[]) => CustomFieldView[];

/** The change that gives one field its value. */
export const answering =
  ({ customFieldID }: CustomFieldView, fieldValue: FieldValueView): FieldsChange =>
  (fields) =>
    fields.map((field) => (field.customFieldID === customFieldID ? { ...field, fieldValue } : field));

const isSameAs =
  (one: CustomFieldView) =>
  (other: CustomFieldView): boolean =>
    isSameID(other.customFieldID, one.customFieldID);

/** The fields that apply now, with what was typed into those that applied before. */
export const keepValues = (
  fields: readonly CustomFieldView[],
  before: readonly CustomFieldView[],
): CustomFieldView[] =>
  fields.map((field) => ({
    ...field,
    fieldValue: (before.find(isSameAs(field)) ?? field).fieldValue,
  }));

/** Those in which somebody has typed. */
export const typedOf = (fields: readonly CustomFieldView[]): CustomFieldView[] =>
  fields.filter(({ fieldValue }) => fieldValue.edited);

const saysSame = (one: CustomFieldView, other: CustomFieldView): boolean =>
  isSameAs(one)(other) && isSame({ ...one.fieldValue, edited: true }, { ...other.fieldValue, edited: true });

/**
 * The custom fields that were read, with what was typed in them. Another type of the item has them read anew: what was typed
 * stays where the fields stay.
 */
export function useTypedFields(
  stored: readonly CustomFieldView[] | undefined,
): [fields: CustomFieldView[], change: (change: FieldsChange) => void] {
  const [typed, setTyped] = useState<readonly CustomFieldView[]>([]);
  const fields = keepValues(stored ?? [], typed);
  const change = (make: FieldsChange) =>
    setTyped((before) => {
      const typedNow = typedOf(make(keepValues(stored ?? [], before)));
      // What was taken back is no edit.
      const now = typedNow.filter((field) => !stored?.some((read) => saysSame(read, field)));
      const hidden = before.filter((field) => !stored?.some(isSameAs(field)));
      return [...now, ...hidden];
    });
  return [fields, change];
}
