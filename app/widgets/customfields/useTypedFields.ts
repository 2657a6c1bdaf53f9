import { useState } from 'react';

import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';

export type FieldsChange = (fields: readonly CustomFieldView[]) => CustomFieldView[];

/** The change that gives one field its value. */
export const answering =
  ({ customFieldID }: CustomFieldView, fieldValue: FieldValueView): FieldsChange =>
  (fields) =>
    fields.map((field) => (field.customFieldID === customFieldID ? { ...field, fieldValue } : field));

/** The fields that apply now, with what was typed into those that applied before. */
export const keepValues = (
  fields: readonly CustomFieldView[],
  before: readonly CustomFieldView[],
): CustomFieldView[] =>
  fields.map((field) => ({
    ...field,
    fieldValue: (before.find(({ customFieldID }) => customFieldID === field.customFieldID) ?? field)
      .fieldValue,
  }));

/** The custom fields that were read, with what was typed in them. A new read drops that. */
export function useTypedFields(
  stored: CustomFieldView[] | undefined,
): [fields: CustomFieldView[], change: (change: FieldsChange) => void] {
  const [typed, setTyped] = useState({ over: stored, fields: stored ?? [] });
  const fieldsIn = (state: typeof typed) => (state.over === stored ? state.fields : (stored ?? []));
  return [fieldsIn(typed), (change) => setTyped((now) => ({ over: stored, fields: change(fieldsIn(now)) }))];
}
