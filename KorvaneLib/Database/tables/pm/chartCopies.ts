import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { type Chart, groupByID } from '@/KorvaneLib/Database/tables/assets/chart';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';

/** Changes a row that was read in this transaction, and saves it if that makes a difference. */
export async function changeCopy<Row extends object>(
  table: Table<Row>,
  row: Row,
  changes: Partial<Row>,
): Promise<void> {
  const columns = Object.keys(changes) as (keyof Row & string)[];
  const isSame = (column: keyof Row & string) =>
    row[column] === changes[column] || (column.endsWith('ID') && isSameID(row[column], changes[column]));
  const changed = columns.filter((column) => !isSame(column));
  if (changed.length === 0) return;
  for (const column of changed) row[column] = changes[column]!;
  await table.saveEntity({ ...row } as WholeRow<Row>);
}

/** A component that goes takes all its tasks along, also those that people have added to it or detached. */
export async function deleteTasks(
  { ComponentTasks }: Tables,
  { tasks }: Chart,
  { componentID }: ComponentRow,
): Promise<void> {
  for (const task of tasks.filter((one) => isSameID(one.componentID, componentID))) {
    await changeCopy(ComponentTasks, task, {
      deleted: 1,
      ...(task.updateFromProgram && { updateFromProgram: 0 }),
    });
  }
}

/** What still stands in a section that went with its program would be in no list any more, so it leaves the section. */
export async function leaveDeletedSections({ Components }: Tables, chart: Chart): Promise<void> {
  const gone = groupByID(
    chart.sections.filter((section) => section.deleted),
    (section) => section.assetSectionID,
  );
  for (const component of chart.components) {
    if (!component.deleted && gone(component.assetSectionID).length > 0)
      await changeCopy(Components, component, { assetSectionID: null });
  }
}
