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
  const { FieldValues } = within;
  const values = entries.flatMap(({ fieldValue }) => fieldValue ?? []).filter(({ edited }) => edited);
  const rows = values.map(async ({ value, ...given }) => {
    const row = { ...given, itemID: given.itemID ?? itemID, value: value?.toString() ?? null };
    const stored = await FieldValues.getStoredValue(row);
    const fieldValueID = given.fieldValueID === NO_ID ? newUUID() : given.fieldValueID;
    return { ...row, fieldValueID: stored?.fieldValueID ?? fieldValueID };
  });
  await FieldValues.saveEntitiesLocally(await Promise.all(rows));
}
