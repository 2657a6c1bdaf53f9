/*
 * Carries out what is asked for on a chart: linking, deleting, creating, moving and changing
 * single columns. Operations that go through several rows run in a transaction and work on the
 * tables handed to their callback, and helpers such as `detach` and `move` take those tables as an
 * argument to join it. Using the imported `tables` inside would step outside that transaction.
 * Deleting sets a flag and leaves the row in place.
 */
import { isSet } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { AssetSectionRow } from '@/KorvaneLib/Database/tables/assets/AssetSectionsTable';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import type { ComponentTaskRow } from '@/KorvaneLib/Database/tables/pm/ComponentTasksTable';
import { inWholeCharts } from '@/KorvaneLib/Database/tables/pm/inWholeCharts';
import type { ProgramComponentRow } from '@/KorvaneLib/Database/tables/pm/ProgramComponentsTable';
import type { ProgramComponentTaskRow } from '@/KorvaneLib/Database/tables/pm/ProgramComponentTasksTable';
import type { ProgramSectionRow } from '@/KorvaneLib/Database/tables/pm/ProgramSectionTable';
import { type ChosenEntry, chosenEntry } from '@/app/widgets/pickers/pickerRows';

// What changes the chart of an asset or of a program. Each operation is stored whole or not at all. What changes in a
// program reaches its assets by itself: see `ProgramDebtsTable`.

type ID = string | null | undefined;
/**
 * Rows of the views fit these types as they are. The ids are optional here, but the deleting
 * functions pass them on with `!`, so the caller has to give entries that have one.
 */
type OfAsset = { componentID?: ID };
type OfProgram = { programComponentID?: ID; programID?: ID };

/**
 * Throws instead of returning nothing, so that no link is made in the name of nobody.
 */
function signedInUserID(): string {
  const userID = currentSession()?.userID;
  if (!userID) throw new Error('Nobody is signed in');
  return userID;
}

// --- Linking and unlinking

/** Lets the asset follow the program. Asked twice, it makes no second link. */
export const newTemplateAssociation = (assetID: string, programID: string): Promise<void> =>
  tables.Programs.followProgram(programID, assetID, signedInUserID());

/**
 * Picks the rows that unlinking still has to change; deleted and already detached ones are passed
 * over and get no needless write.
 */
const follows = (row: { deleted: unknown; updateFromProgram: unknown }) =>
  !isSet(row.deleted) && isSet(row.updateFromProgram);

/** Runs in the transaction that the tables belong to. */
export async function unlinkComponentTasks(componentID: string, { ComponentTasks }: Tables): Promise<void> {
  for (const task of (await ComponentTasks.getByComponent(componentID)).filter(follows)) {
    await ComponentTasks.changeEntity(task.componentTaskID!, { updateFromProgram: 0 });
  }
}

/**
 * The flag of a component and those of its tasks are stored separately, so both have to be
 * cleared. Otherwise the tasks would still count as following the program after their component
 * has left it.
 */
async function detach(componentID: string, within: Tables): Promise<void> {
  await within.Components.changeEntity(componentID, { updateFromProgram: 0 });
  await unlinkComponentTasks(componentID, within);
}

export const unlinkComponent = (componentID: string): Promise<void> =>
  inTransaction((within) => detach(componentID, within));

export const unlinkSection = (assetSectionID: string): Promise<void> =>
  inTransaction(async (within) => {
    await within.AssetSections.changeEntity(assetSectionID, { updateFromProgram: 0 });
    // The section's own flag doesn't cover what is inside it, so the components are detached one
    // by one, and their tasks with them, in the same transaction.
    for (const component of (await within.Components.getBySection(assetSectionID)).filter(follows)) {
      await detach(component.componentID!, within);
    }
  });

// --- Deleting

export const deleteSelectedComponents = (components: readonly OfAsset[]): Promise<void> =>
  inTransaction(async ({ Components, ComponentTasks }) => {
    // An id without a row makes `changeEntity` throw, and the transaction then takes back the
    // components already marked before it. With an empty list nothing happens.
    for (const { componentID } of components) {
      await Components.changeEntity(componentID!, { deleted: 1 });
      // The tasks are marked one by one, as the flag on their component doesn't change their rows.
      for (const { componentTaskID } of await ComponentTasks.getByComponent(componentID!)) {
        await ComponentTasks.changeEntity(componentTaskID!, { deleted: 1 });
      }
    }
  });

export const deleteProgramComponentsData = (components: readonly OfProgram[]): Promise<void> =>
  inTransaction(async ({ ProgramComponents, ProgramComponentTasks }) => {
    for (const { programComponentID } of components) {
      await ProgramComponents.changeEntity(programComponentID!, { deleted: 1 });
      // Marks the program's own tasks. The copies in the assets aren't touched here, but are
      // reached through the debts of the program.
      for (const { programComponentTaskID } of await ProgramComponentTasks.getByComponent(
        programComponentID!,
      )) {
        await ProgramComponentTasks.changeEntity(programComponentTaskID!, { deleted: 1 });
      }
    }
  });

/** Its components stay, outside every section. */
export const deleteAssetSectionData = (assetSectionID: string): Promise<void> =>
  inTransaction(async ({ AssetSections, Components }) => {
    // The components are let go before the section is marked as deleted. With null they are listed
    // outside every section, instead of pointing at one that is no longer shown.
    for (const { componentID } of await Components.getBySection(assetSectionID)) {
      await Components.changeEntity(componentID!, { assetSectionID: null });
    }
    await AssetSections.changeEntity(assetSectionID, { deleted: 1 });
  });

/** Its components stay, outside every section. */
export const deleteProgramSectionData = (programSectionID: string): Promise<void> =>
  inWholeCharts(async ({ ProgramSections, ProgramComponents }) => {
    // Does for a program what `deleteAssetSectionData` does for an asset: the components are
    // released first, then the section is marked.
    for (const { programComponentID } of await ProgramComponents.getBySection(programSectionID)) {
      await ProgramComponents.changeEntity(programComponentID!, { programSectionID: null });
    }
    await ProgramSections.changeEntity(programSectionID, { deleted: 1 });
  });

// --- Creating

/** The components that are given move into it. */
export const createAssetSection = (
  name: string,
  assetID: string,
  components: readonly OfAsset[] = [],
): Promise<AssetSectionRow> =>
  inTransaction(async (within) => {
    const { AssetSections } = within;
    // The fields of the new record are spread first, so the given name and asset win over its
    // defaults. The section has to be saved before the move, which needs its id.
    const section = await AssetSections.saveEdited(null, {
      ...(await AssetSections.getNewRecord()),
      name,
      assetID,
    });
    // Runs in the same transaction, so a failing move leaves no empty section behind.
    await move(components, section.assetSectionID, within);
    return section;
  });

/** The components that are given move into it. */
export const createProgramSection = (
  name: string,
  number: ID,
  programID: string,
  components: readonly OfProgram[] = [],
): Promise<ProgramSectionRow> =>
  inTransaction(async (within) => {
    const { ProgramSections } = within;
    // A number left empty becomes null, while a text such as 'A1' is passed on unchanged.
    const section = await ProgramSections.saveEdited(null, {
      ...(await ProgramSections.getNewRecord()),
      name,
      number: number || null,
      programID,
    });
    await moveInProgram(components, section.programSectionID, within);
    return section;
  });

export async function createComponentType(
  name: string,
  description: string,
  userID: ID,
): Promise<ChosenEntry> {
  const table = tables.ApplicationTypes;
  // Writes a single row, and so opens no transaction of its own.
  const type = await table.saveEdited(null, {
    ...(await table.getNewRecord()),
    name,
    description,
    createdByID: userID,
  });
  // `name` stands after the spread, so the entry shows the name that was just given, whatever
  // `chosenEntry` makes of the row.
  return { ...chosenEntry(type, table), name };
}

// --- Moving. What a colleague has deleted since it was ticked can't be unticked any more, and is passed over.

async function move(
  components: readonly OfAsset[],
  assetSectionID: ID,
  { Components }: Tables,
): Promise<void> {
  for (const { componentID } of components) {
    // `whyClosed` gives a reason when the row can't be changed. Such a component is skipped before
    // `changeEntity` could throw and undo the moves of the others. A section id of null moves a
    // component out of its section.
    if (!(await Components.whyClosed(componentID)))
      await Components.changeEntity(componentID!, { assetSectionID });
  }
}

/**
 * The list is moved as a whole: an error other than a closed row takes back the moves before it.
 */
export const updateAssetSectionForSelectedComponents = (
  components: readonly OfAsset[],
  assetSectionID: ID,
): Promise<void> => inTransaction((within) => move(components, assetSectionID, within));

async function moveInProgram(
  components: readonly OfProgram[],
  programSectionID: ID,
  { ProgramComponents }: Tables,
): Promise<void> {
  for (const { programComponentID } of components) {
    // The same check as in `move`, on the program's components: with one closed and one open
    // entry, the open one still moves.
    if (!(await ProgramComponents.whyClosed(programComponentID)))
      await ProgramComponents.changeEntity(programComponentID!, { programSectionID });
  }
}

export const updateProgramSectionForSelectedComponents = (
  components: readonly OfProgram[],
  programSectionID: ID,
): Promise<void> => inTransaction((within) => moveInProgram(components, programSectionID, within));

// --- Single columns

/** @spare */
export const updateComponentData = (changes: Entity<ComponentRow>, id: string) =>
  tables.Components.changeEntity(id, changes);

/**
 * `changes` names just the columns to alter, for example `{ frequencyDays: 14 }`; the others keep
 * their values.
 */
export const updateComponentTaskData = (changes: Entity<ComponentTaskRow>, id: string) =>
  tables.ComponentTasks.changeEntity(id, changes);

export const updateAssetSectionData = (changes: Entity<AssetSectionRow>, id: string) =>
  tables.AssetSections.changeEntity(id, changes);

/** @spare */
export const updateProgramComponentData = (changes: Entity<ProgramComponentRow>, id: string) =>
  tables.ProgramComponents.changeEntity(id, changes);

/**
 * Alters the row of the program itself. The tasks copied into assets have rows of their own, which
 * this call doesn't write.
 */
export const updateProgramComponentTaskData = (changes: Entity<ProgramComponentTaskRow>, id: string) =>
  tables.ProgramComponentTasks.changeEntity(id, changes);

export const updateProgramSectionData = (changes: Entity<ProgramSectionRow>, id: string) =>
  tables.ProgramSections.changeEntity(id, changes);
