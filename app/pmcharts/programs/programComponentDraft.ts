/*
 * Turns a stored component into the draft that an editor works on, and a draft back into a row.
 * Reading resolves the two referenced IDs to choices with a name; saving keeps just their IDs. The
 * `base` row travels along with the draft and tells an edit from a new component.
 */
import type { ComponentBasics } from '@/app/pmcharts/editors/componentForm';
import type { Choice } from '@/app/pmcharts/editors/editorParts';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProgramComponentRow } from '@/KorvaneLib/Database/tables/pm/ProgramComponentsTable';

export interface ProgramComponentDraft extends ComponentBasics {
  type: Choice | null;
  section: Choice | null;
}

/** A component of a program as its editor opens it; without a `base`, a new one. */
export interface OpenedProgramComponent extends ProgramComponentDraft {
  base: ProgramComponentRow | null;
}

/** Null when the component isn't there. */
export async function readProgramComponent(
  componentID: string | undefined,
): Promise<OpenedProgramComponent | null> {
  const base = componentID ? await tables.ProgramComponents.getEntity(componentID) : null;
  // An ID without a row is kept apart from no ID at all. Otherwise a component that is gone would
  // open as an empty new one.
  if (componentID && !base) return null;
  const [type, section] = await Promise.all([
    tables.ApplicationTypes.getEntity(base?.applicationTypeID),
    tables.ProgramSections.getEntity(base?.programSectionID),
  ]);
  // A reference stays also where its row isn't on the device.
  const choice = (id: string | null | undefined, name: string | null | undefined) =>
    id ? { id, name: name ?? '' } : null;
  return {
    base,
    type: choice(base?.applicationTypeID, type && tables.ApplicationTypes.getDisplayName(type)),
    section: choice(base?.programSectionID, section?.name),
    description: base?.description,
    applicationQuantity: base?.applicationQuantity,
  };
}

export async function saveProgramComponent(
  programID: string,
  { base, type, section, ...basics }: OpenedProgramComponent,
): Promise<ProgramComponentRow> {
  const userID = currentSession()?.userID;
  // An existing component keeps its own program and creator; the `programID` argument counts only
  // for a new one.
  const row = base ?? {
    ...(await tables.ProgramComponents.getNewRecord()),
    programID,
    createdByID: userID,
    updatedByID: userID,
  };
  // The draft's fields are spread after the row's, so they win. A cleared choice is written as
  // null, which replaces the ID that came with the row.
  return tables.ProgramComponents.saveEdited(base, {
    ...row,
    ...basics,
    applicationTypeID: type?.id ?? null,
    programSectionID: section?.id ?? null,
  });
}
