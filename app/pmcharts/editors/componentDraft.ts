/*
 * Opens a component for its editor and saves it again, with its custom fields, in one transaction.
 * `newComponent` and `readComponent` both give an `OpenedComponent`, which stays as it was while
 * the editor collects changes in `ComponentEdits`. `saveComponent` then lays the changes over it
 * and, by `isNew`, either adds a row or updates the old one. An update can also cut the
 * component's tie to its program.
 */
import { unlinkComponentTasks } from '@/app/pmcharts/chart/operations';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables, type Tables } from '@/KorvaneLib/Database/registry';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';

import type { Choice } from './editorParts';

/** A component as its editor opens it. */
export type OpenedComponent = WholeRow<ComponentRow> & {
  isNew: boolean;
  type: Choice | null;
  section: Choice | null;
};

/**
 * Holds just the changed fields. A missing key keeps the opened value, whereas null clears it.
 */
export type ComponentEdits = Partial<OpenedComponent>;

/**
 * The record already has its ID here, and `saveComponent` relies on that to file the custom fields
 * under it.
 */
export async function newComponent(assetID: string, section: Choice | null): Promise<OpenedComponent> {
  const record = await tables.Components.getNewRecord(currentSession()?.userID);
  return {
    ...record,
    assetID,
    assetSectionID: section?.id ?? null,
    fileIDs: [],
    isNew: true,
    type: null,
    section,
  };
}

/**
 * Null when there is no such component. A type or section that can't be found becomes null as
 * well, though the row keeps its ID.
 */
export async function readComponent(componentID: string): Promise<OpenedComponent | null> {
  const row = await tables.Components.getEntity(componentID);
  if (!row) return null;
  const type = await tables.ApplicationTypes.getEntity(row.applicationTypeID);
  const section = await tables.AssetSections.getEntity(row.assetSectionID);
  return {
    ...row,
    isNew: false,
    type: type && { id: type.applicationTypeID!, name: tables.ApplicationTypes.getDisplayName(type) },
    section: section && { id: section.assetSectionID!, name: section.name ?? '' },
  };
}

async function saveEdits(
  opened: OpenedComponent,
  edits: ComponentEdits,
  within: Tables,
): Promise<ComponentRow> {
  const componentID = opened.componentID!;
  const saved = await within.Components.saveEdited(opened, { ...opened, ...edits });
  // Saving without changes must not detach a component from its program, and one that no longer
  // follows it has nothing to detach.
  if (Object.keys(edits).length === 0 || !isSet(saved.updateFromProgram)) return saved;
  // Where its section no longer follows the program, an edited component stops following it as well.
  const section = await within.AssetSections.getEntity(saved.assetSectionID);
  // Uses the section of the saved row, since the edits may have moved the component. It is
  // detached only if that section came from a program and has stopped following it.
  if (!section?.programSectionID || isSet(section.updateFromProgram)) return saved;
  const detached = await within.Components.changeEntity(componentID, { updateFromProgram: 0 });
  await unlinkComponentTasks(componentID, within);
  // The earlier `saved` still carries the old flag, so the changed row is returned.
  return detached;
}

export const saveComponent = (
  opened: OpenedComponent,
  edits: ComponentEdits,
  customFields: readonly CustomFieldView[],
): Promise<ComponentRow> =>
  inTransaction(async (within) => {
    const saved = opened.isNew
      ? await within.Components.saveEdited(null, { ...opened, ...edits })
      : await saveEdits(opened, edits, within);
    // Comes after the component's own row, in the same transaction, so a failure here undoes that
    // row too.
    await within.CustomFields.saveCustomFieldViewsWithValues(
      customFields,
      opened.componentID!,
      within.Components,
    );
    return saved;
  });
