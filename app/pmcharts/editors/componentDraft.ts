import { unlinkComponentTasks } from '@/app/pmcharts/chart/operations';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables, type Tables } from '@/KorvaneLib/Database/registry';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';

import type { Choice } from './editorParts';

/** A component as its editor opens it. */
export interface OpenedComponent {
  isNew: boolean;
  row: WholeRow<ComponentRow>;
  type: Choice | null;
  section: Choice | null;
}

/** The columns that the person has touched. */
export type ComponentEdits = Partial<ComponentRow>;

export async function newComponent(assetID: string, section: Choice | null): Promise<OpenedComponent> {
  const record = await tables.Components.getNewRecord(currentSession()?.userID);
  return {
    isNew: true,
    row: { ...record, assetID, assetSectionID: section?.id ?? null, fileIDs: [] },
    type: null,
    section,
  };
}

export async function readComponent(componentID: string): Promise<OpenedComponent | null> {
  const row = await tables.Components.getEntity(componentID);
  if (!row) return null;
  const type = await tables.ApplicationTypes.getEntity(row.applicationTypeID);
  const section = await tables.AssetSections.getEntity(row.assetSectionID);
  return {
    isNew: false,
    row,
    type: type && { id: type.applicationTypeID!, name: tables.ApplicationTypes.getDisplayName(type) },
    section: section && { id: section.assetSectionID!, name: section.name ?? '' },
  };
}

async function saveEdits(
  row: WholeRow<ComponentRow>,
  edits: ComponentEdits,
  within: Tables,
): Promise<ComponentRow> {
  const componentID = row.componentID!;
  const saved = await within.Components.saveEdited(row, { ...row, ...edits });
  if (Object.keys(edits).length === 0 || !isSet(saved.updateFromProgram)) return saved;
  // Where its section no longer follows the program, an edited component stops following it as well.
  const section = await within.AssetSections.getEntity(saved.assetSectionID);
  if (!section?.programSectionID || isSet(section.updateFromProgram)) return saved;
  const detached = await within.Components.changeEntity(componentID, { updateFromProgram: 0 });
  await unlinkComponentTasks(componentID, within);
  return detached;
}

export const saveComponent = (
  { isNew, row }: OpenedComponent,
  edits: ComponentEdits,
  customFields: readonly CustomFieldView[],
): Promise<ComponentRow> =>
  inTransaction(async (within) => {
    const saved = isNew
      ? await within.Components.saveEdited(null, { ...row, ...edits })
      : await saveEdits(row, edits, within);
    await within.CustomFields.saveCustomFieldViewsWithValues(
      customFields,
      row.componentID!,
      within.Components,
    );
    return saved;
  });
