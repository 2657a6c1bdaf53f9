/*
 * Checks that `useTypedFields` reports as typed only what differs from the stored value.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { answering, typedOf, useTypedFields } from './useTypedFields';

test('what was typed and taken back is no edit', () => {
  const colour = { customFieldID: 'colour', fieldValue: { value: 'Yellow' } } as CustomFieldView;
  const stored = [colour];
  const { result } = renderHook(() => useTypedFields(stored));
  const typed = (value: string) => {
    act(() => result.current[1](answering(colour, { ...colour.fieldValue, value, edited: true })));
    return typedOf(result.current[0]).map(({ fieldValue }) => fieldValue.value);
  };
  // The calls run from left to right on one hook: `Yellow7` is an edit, `Yellow` equals the stored
  // value and drops out, and the empty text is an edit again.
  expect([typed('Yellow7'), typed('Yellow'), typed('')]).toEqual([['Yellow7'], [], ['']]);
});
