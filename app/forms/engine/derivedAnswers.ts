import { FormComponentType } from '@/app/constants/formQuestions';
import { isSameID, toNumber, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { getTableByName, getTableBySourceName, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { textOf, type AnswerChange, type AnswerValue, type ItemChange } from './answers';
import {
  AddlSrcPropertyInfo,
  DropDownSource,
  isSelectButton,
  narrowingColumns,
  recordsOf,
  type FormComponent,
} from './template';

/** The record that a dropdown has picked. */
export interface SelectedEntity {
  entity: AnyRow;
  table: Table | undefined;
  /** Those of an asset: a question may be bound to one of them. */
  customFieldQuestions: readonly { name: string | null }[];
}

export async function addCustomFieldsToAssets(
  entity: AnyRow,
  table: Table | undefined,
): Promise<SelectedEntity> {
  const customFieldQuestions = entity.assetID
    ? await tables.CustomFields.getCustomFieldViewWithValuesByAsset(entity)
    : [];
  return { entity, table, customFieldQuestions };
}

/** The record behind a dropdown's stored answer, while the device has it. */
export async function findSelectedEntity(
  component: FormComponent,
  answer: string,
): Promise<SelectedEntity | null> {
  const valueType = component.valueType ?? '';
  const table = getTableByName(valueType) ?? getTableByName(valueType.slice(0, -1));
  if (!table) return null;
  // The name comes from the template: only a real column's may reach the statement.
  const field = table.columns.find((column) => column === component.dropdown?.filter?.field);
  const entity =
    (field && (await DatabaseBase.getItem(table, field, answer))) || (await table.getEntity(answer));
  return entity && addCustomFieldsToAssets(entity, table);
}

const renamedFields = new Map([
  ['street address', 'street'],
  ['street address 2', 'street2'],
  ['phone number', 'phone'],
  ['zip', 'postalCode'],
]);

/** The column behind the caption by which a template names a field. */
const formatProperty = (caption: string): string =>
  renamedFields.get(caption.toLowerCase()) ??
  (caption.charAt(0).toLowerCase() + caption.slice(1)).replaceAll(' ', '');

async function fieldOf(caption: string, entity: AnyRow, address: AnyRow): Promise<unknown> {
  const name = formatProperty(caption);
  // Of its class, its place and its client an asset has the id alone.
  const isOwn = tables.Asset.hasProperty(caption);
  const holder = [entity, address].find((row) => name in row || (isOwn && `${name}ID` in row));
  if (holder) return (holder[name] ?? '') === '' ? holder[`${name}ID`] : holder[name];
  if (typeof entity.assetID !== 'string') return null;
  return (await tables.FieldValues.getFieldValueByCustomFieldNameAndItem(caption, entity.assetID))?.value;
}

const unanswered = { value: null, display: '' };

async function associatedAnswer(
  component: FormComponent,
  entity: AnyRow | undefined,
  address: AnyRow,
): Promise<AnswerChange> {
  if (component.type === FormComponentType.INPUT) {
    const caption = component[AddlSrcPropertyInfo];
    if (!caption) return { value: '' };
    if (!entity) return unanswered;
    const value = (await fieldOf(caption, entity, address)) ?? null;
    return { value: value === null ? null : String(value) };
  }
  if (component.type !== FormComponentType.DROPDOWN) return {};
  if (component.association?.valueType !== DropDownSource.ASSETS) return {};
  if (!entity) return unanswered;
  const table = getTableBySourceName(component.valueType ?? '');
  if (!table || !(table.type.primaryKey in entity)) return {};
  const id = table.getEntityID(entity);
  const row = id ? await table.getEntity(id) : null;
  return row ? { value: id, display: table.getDisplayName(row), entity: row, type: table } : unanswered;
}

export const isAssociated = ({ association, componentID }: FormComponent, sourceID: string): boolean =>
  association?.componentID === sourceID && componentID !== sourceID;

/** What questions take from the record that their dropdown has picked. Without a record they are emptied. */
export async function setAssociatedAndCustomFieldValues(
  components: readonly FormComponent[],
  entity: AnyRow | undefined,
  table: Table,
): Promise<ItemChange[]> {
  const addressID = table.tableName === tables.Client.tableName ? entity?.addressID : null;
  const address = typeof addressID === 'string' ? await tables.Addresses.getAddressByID(addressID) : null;
  return Promise.all(
    components.map(async (component) => ({
      componentID: component.componentID,
      ...(await associatedAnswer(component, entity, { ...address })),
    })),
  );
}

/** The questions whose answers narrow the choices of a dropdown. */
export const narrowersOf = ({ dropdown }: FormComponent): string[] =>
  narrowingColumns.flatMap((column) => dropdown?.filter?.[column] || []);

/** Whether a dropdown would no longer offer what it has picked, now that a question that narrows it says `answer`. */
export const isRuledOut = (
  { dropdown }: FormComponent,
  picked: AnyRow | undefined,
  narrowerID: string,
  answer: string,
): boolean =>
  picked !== undefined &&
  answer !== '' &&
  narrowingColumns.some(
    (column) =>
      dropdown?.filter?.[column] === narrowerID && column in picked && !isSameID(picked[column], answer),
  );

/** The answer that a question gives itself from the number in another: a range holds its minimum, not its maximum. */
export function autoResponse(
  { componentID, type, autoResponses }: FormComponent,
  given: AnswerValue,
): ItemChange {
  const number = toNumber(Array.isArray(given) ? String(given) : textOf(given));
  const range = recordsOf(autoResponses?.answerRanges).find(
    ({ minimumValue, maximumValue }) =>
      number !== null &&
      Number.parseFloat(String(minimumValue)) <= number &&
      number < Number.parseFloat(String(maximumValue)),
  );
  const result = String((range ? range.result : autoResponses?.defaultValue) ?? '');
  const value = isSelectButton(type) && result !== '' ? [result] : result;
  return { componentID, value, display: result };
}
