/*
 * Reads a PM program into one nested value, from its sections down to the field values of its
 * tasks, and hashes such a value into a version. `readProgramParts` goes down level by level,
 * asking for what belongs to the ids found before, and then nests the rows from the bottom up.
 * `payDebts` applies the result to assets and compares its version with the one noted for a debt,
 * so what enters the hash decides whether an asset counts as served.
 */
import { holdsID } from '@/KorvaneLib/Database/conversions';
import { inList } from '@/KorvaneLib/Database/fragments';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { groupByID } from '@/KorvaneLib/Database/tables/assets/chart';
import type { FieldValueRow } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import { sql } from '@/platform/database/sql';
import { sha1 } from '@/platform/derivedUUID';
import { isOutsideProgramSections } from './programComponentViewQuery';
import type { ProgramComponentRow } from './ProgramComponentsTable';
import type { ProgramComponentTaskRow } from './ProgramComponentTasksTable';
import type { ProgramSectionRow } from './ProgramSectionTable';

export type ProgramTaskPart = ProgramComponentTaskRow & { fieldValues: readonly FieldValueRow[] };
export type ProgramComponentPart = ProgramComponentRow & { tasks: readonly ProgramTaskPart[] };
export type ProgramSectionPart = ProgramSectionRow & { components: readonly ProgramComponentPart[] };

/** All that a PM program gives to its assets. Deleted parts are among it: their deletion reaches the assets too. */
export interface ProgramParts {
  programSections: readonly ProgramSectionPart[];
  /** Those outside every live section. */
  programComponents: readonly ProgramComponentPart[];
}

/**
 * Left out at whatever depth they stand: a row that differs in nothing else gives the same
 * version, and no asset has to be gone through anew for it.
 */
const UNCOMPARED = ['createdOn', 'createdByID', 'updatedOn', 'updatedByID', 'modDate', 'patchID'];

/** Another one for each content, however the server spells its ids. */
export const versionOf = (parts: ProgramParts): string =>
  sha1(
    JSON.stringify(parts, (key, value: unknown) => {
      if (UNCOMPARED.includes(key)) return undefined;
      // An `applicationTypeID` of `TYPE` thus hashes like `type`, while a change of case in a
      // description still makes another version.
      return key.endsWith('ID') && typeof value === 'string' ? value.toLowerCase() : value;
    }),
  );

export async function readProgramParts(
  { Programs, FieldValues }: Tables,
  programID: string,
): Promise<ProgramParts> {
  const { db } = Programs;
  const sections = await db.getData2<ProgramSectionRow>(
    'ProgramSections',
    sql`SELECT * FROM ProgramSections WHERE programID = ${programID}`,
  );
  const components = await db.getData2<ProgramComponentRow>(
    'ProgramComponents',
    sql`SELECT * FROM ProgramComponents C
      WHERE programSectionID IN (${inList(sections.map((section) => section.programSectionID))})
        OR (programID = ${programID} AND ${isOutsideProgramSections})`,
  );
  const tasks = await db.getData2<ProgramComponentTaskRow>(
    'ProgramComponentTasks',
    sql`SELECT * FROM ProgramComponentTasks
      WHERE programComponentID IN (${inList(components.map((component) => component.programComponentID))})`,
  );
  const fieldValues = await FieldValues.getFieldValuesByItems(
    tasks.map((task) => task.programComponentTaskID),
  );

  const valuesOf = groupByID(fieldValues, (value) => value.itemID);
  const tasksOf = groupByID(
    tasks.map((task) => ({ ...task, fieldValues: valuesOf(task.programComponentTaskID) })),
    (task) => task.programComponentID,
  );
  const live = sections.filter(({ deleted }) => !deleted).map(({ programSectionID }) => programSectionID);
  // A live component whose section is deleted goes under null, and so into `programComponents`; a
  // deleted one keeps its section's id. With P-old deleted, a live belt that names P-old comes out
  // beside the sections, not in P-old.
  const componentsOf = groupByID(
    components.map((component) => ({ ...component, tasks: tasksOf(component.programComponentID) })),
    ({ programSectionID, deleted }) => (deleted || holdsID(live, programSectionID) ? programSectionID : null),
  );
  return {
    programSections: sections.map((section) => ({
      ...section,
      components: componentsOf(section.programSectionID),
    })),
    programComponents: componentsOf(null),
  };
}
