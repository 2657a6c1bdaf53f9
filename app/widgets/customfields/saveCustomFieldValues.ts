import { tables, type Tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { newUUID } from '@/platform/uuid';

/** What the server sends in place of the id of a value that it doesn't hold. */
const NO_ID = '00000000-0000-0000-0000-000000000000';

/** Stores the edited custom values of a profile on this device alone: the server takes them from the form's answer. */
export async function saveCustomFieldValues(
  entries: readonly CustomFieldView[],
  itemID: string,
  within: Tables = tables,
): Promise<void> {
  const values = entries.flatMap(({ fieldValue }) => fieldValue ?? []);
  for (const value of values) if (value.fieldValueID === NO_ID) value.fieldValueID = newUUID();
  await within.FieldValues.saveEntitiesLocally(
    values
      .filter(({ edited }) => edited)
      .map(({ value, ...row }) => ({
        ...row,
        itemID: row.itemID ?? itemID,
        value: value?.toString() ?? null,
      })),
  );
}
