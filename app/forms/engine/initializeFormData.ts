import { getTableBySourceName } from '@/KorvaneLib/Database/registry';
import { textOf } from './answers';
import { matchesDropdownFilter } from './linkedQuestions';
import type { LiveForm } from './LiveForm';
import { componentsOf, DropDownSource } from './template';

/** A record with which the first dropdown of its kind is answered. */
export interface FormInitItem {
  type?: string;
  /** The source name of its table: "Assets", "Certifications". */
  source: string | null;
  value: string | null | undefined;
  /** The person can't pick another. */
  disableDropdown?: boolean;
}

/** What is known before a form is filled in. */
export interface FormContext {
  asset?: { id?: unknown; assetID?: string | null } | null;
  formInitData?: { items?: readonly FormInitItem[] | null } | null;
}

async function initializeFormItem(
  form: LiveForm,
  { source, value, disableDropdown }: FormInitItem,
): Promise<void> {
  if (!source || !value) return;
  const target = componentsOf(form.allSections).find(({ dropdown }) => dropdown?.source === source);
  const table = getTableBySourceName(source);
  if (!target || !table || target.requireScan || !form.answers[target.componentID]?.isVisible) return;
  const row = await table.getEntity(value);
  if (!row || !matchesDropdownFilter(target.dropdown?.filter, row, table)) return;

  const { componentID } = target;
  const given = textOf(form.answers[componentID]?.value);
  // In a draft the person may have chosen another record, or corrected what was taken from this one.
  if (form.isStored && given !== '' && !disableDropdown) return;
  const isNew = !form.isStored || given.toLowerCase() !== value.toLowerCase();
  form.updateForm([
    {
      componentID,
      ...(isNew && { value, display: table.getDisplayName(row) }),
      ...(disableDropdown && { disableDropdown }),
    },
  ]);
  await form.select(componentID, row, table, isNew ? [componentID] : undefined);
}

/** Answers dropdowns from the context. What doesn't fit is passed over. */
export async function initializeFormData(
  form: LiveForm,
  { asset, formInitData }: FormContext,
): Promise<void> {
  const items = formInitData?.items ?? [];
  if (asset && !items.some(({ source }) => source === DropDownSource.ASSETS)) {
    const value = typeof asset.id === 'string' ? asset.id : asset.assetID;
    await initializeFormItem(form, { source: DropDownSource.ASSETS, value });
  }
  await Promise.all(items.map((item) => initializeFormItem(form, item)));
  await form.settled();
}
