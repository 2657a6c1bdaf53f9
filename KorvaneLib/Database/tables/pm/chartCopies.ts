import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { Chart } from '@/KorvaneLib/Database/tables/assets/chart';

/** Changes a row that was read in this transaction, and saves it if that makes a difference. */
export async function changeCopy<Row extends object>(
  table: Table<Row>,
  row: Row,
  changes: Partial<Row>,
): Promise<void> {
  const columns = Object.keys(changes) as (keyof Row)[];
  if (columns.every((column) => row[column] === changes[column])) return;
  Object.assign(row, changes);
  await table.saveEntity({ ...row } as WholeRow<Row>);
}

/** What still stands in a section that went with its program would be in no list any more, so it leaves the section. */
export async function leaveDeletedSections({ Components }: Tables, chart: Chart): Promise<void> {
  const gone = new Set(
    chart.sections.filter((section) => section.deleted).map((section) => section.assetSectionID),
  );
  for (const component of chart.components) {
    if (!component.deleted && gone.has(component.assetSectionID))
      await changeCopy(Components, component, { assetSectionID: null });
  }
}
