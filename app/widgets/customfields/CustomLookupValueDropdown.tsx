/*
 * Picks a custom field's answer from its lookup list, or creates a new entry for it. The answer
 * holds just a row's `value`, while the selector is given whole rows, so the row has to be found
 * again from the answer. It comes from the last pick, held in state, or from a read of the table
 * that depends on the list's id and the answer.
 */
import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { CompoundFilter, Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { CustomLookupValueRow } from '@/KorvaneLib/Database/tables/forms/CustomLookupValuesTable';
import { CreateEditCustomLookupScreen } from './CreateEditCustomLookupScreen';

interface CustomLookupValueDropdownProps {
  customFieldViewWithValue: CustomFieldView;
  disabled?: boolean;
  /** Gets the picked value in a list, or an empty list. */
  onChange?: (rows: CustomLookupValueRow[]) => void;
}

/** A custom field whose value comes from a list of the company's, which can be added to. */
export function CustomLookupValueDropdown({
  customFieldViewWithValue: { name, required, customLookupID, fieldValue },
  disabled,
  onChange,
}: CustomLookupValueDropdownProps) {
  const answer = fieldValue.value ?? null;
  const { value: stored } = useRead(async () => {
    if (answer === null) return null;
    const filters = [new Filter('customLookupID', customLookupID), new Filter('value', String(answer))];
    return tables.CustomLookupValues.db.getFilteredItem<CustomLookupValueRow>({
      table: tables.CustomLookupValues,
      filter: new CompoundFilter(filters, 'AND'),
    });
  }, [customLookupID, answer]);

  // Shown at once, while its row is still being read.
  const [picked, setPicked] = useState<CustomLookupValueRow | null>(null);
  // A pick counts only while it is still the answer. If `a` was picked and the caller then passes
  // `b`, the pick no longer matches and the row read for `b` is used.
  const selected = picked?.value === answer ? picked : stored;
  return (
    <DefaultSelector
      entityType={tables.CustomLookupValues}
      title={name ?? ''}
      filters={{ customLookupID }}
      selectedItems={answer !== null && selected ? [{ ...selected }] : []}
      isReq={isSet(required)}
      disabled={disabled}
      onSelectionChanged={(rows) => {
        const values = rows as unknown as CustomLookupValueRow[];
        // Remembered so that the row is at hand as soon as the caller passes the new answer back;
        // an empty selection forgets it.
        setPicked(values[0] ?? null);
        onChange?.(values);
      }}
      createNewComponentScreen={(actions) => (
        <CreateEditCustomLookupScreen {...actions} customLookupID={customLookupID ?? ''} />
      )}
    />
  );
}
