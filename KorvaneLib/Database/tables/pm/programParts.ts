import { sql } from '../../../../platform/database/sql';
import type { QueryOperations } from '../../DatabaseBase';
import { inList } from '../../fragments';
import type { FieldValueRow } from '../forms/FieldValuesTable';
import type { ProgramComponentRow } from './ProgramComponentsTable';
import type { ProgramComponentTaskRow } from './ProgramComponentTasksTable';
import type { ProgramSectionRow } from './ProgramSectionTable';

export type ProgramTaskPart = ProgramComponentTaskRow & { fieldValues: readonly FieldValueRow[] };
export type ProgramComponentPart = ProgramComponentRow & { tasks: readonly ProgramTaskPart[] };
export type ProgramSectionPart = ProgramSectionRow & { components: readonly ProgramComponentPart[] };

/** All that a PM program gives to its assets. Deleted parts are among it: their deletion reaches the assets too. */
export interface ProgramParts {
  programSections: readonly ProgramSectionPart[];
  /** Those outside every section. */
  programComponents: readonly ProgramComponentPart[];
}

/** Rows by one of their columns, in any letter case. */
export function groupBy<Row>(
  rows: readonly Row[],
  keyOf: (row: Row) => string | null,
): (key: string | null) => Row[] {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const key = keyOf(row)?.toLowerCase() ?? '';
    const group = groups.get(key);
    if (group) group.push(row);
    else groups.set(key, [row]);
  }
  return (key) => groups.get(key?.toLowerCase() ?? '') ?? [];
}

export async function readProgramParts(db: QueryOperations, programID: string): Promise<ProgramParts> {
  const sections = await db.getData2<ProgramSectionRow>(
    'ProgramSections',
    sql`SELECT * FROM ProgramSections WHERE programID = ${programID}`,
  );
  const components = await db.getData2<ProgramComponentRow>(
    'ProgramComponents',
    sql`SELECT * FROM ProgramComponents
      WHERE programSectionID IN (${inList(sections.map((section) => section.programSectionID))})
        OR (programID = ${programID} AND programSectionID IS NULL)`,
  );
  const tasks = await db.getData2<ProgramComponentTaskRow>(
    'ProgramComponentTasks',
    sql`SELECT * FROM ProgramComponentTasks
      WHERE programComponentID IN (${inList(components.map((component) => component.programComponentID))})`,
  );
  const fieldValues = await db.getData2<FieldValueRow>(
    'FieldValues',
    sql`SELECT V.* FROM FieldValues V
      JOIN CustomFields F ON F.customFieldID = V.customFieldID AND F.deleted = 0
      WHERE V.itemID IN (${inList(tasks.map((task) => task.programComponentTaskID))})`,
  );

  const valuesOf = groupBy(fieldValues, (value) => value.itemID);
  const tasksOf = groupBy(
    tasks.map((task) => ({ ...task, fieldValues: valuesOf(task.programComponentTaskID) })),
    (task) => task.programComponentID,
  );
  const componentsOf = groupBy(
    components.map((component) => ({ ...component, tasks: tasksOf(component.programComponentID) })),
    (component) => component.programSectionID,
  );
  return {
    programSections: sections.map((section) => ({
      ...section,
      components: componentsOf(section.programSectionID),
    })),
    programComponents: componentsOf(null),
  };
}
