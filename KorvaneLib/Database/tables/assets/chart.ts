import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { FieldValueRow } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import type { ComponentTaskRow } from '@/KorvaneLib/Database/tables/pm/ComponentTasksTable';
import { sql } from '@/platform/database/sql';
import type { AssetSectionRow } from './AssetSectionsTable';
import type { ComponentRow } from './ComponentsTable';

/** The preventive maintenance of an asset: live sections, components and their tasks. */
export interface Chart {
  sections: readonly AssetSectionRow[];
  components: readonly ComponentRow[];
  tasks: readonly ComponentTaskRow[];
  /** Custom values of the components and tasks. */
  fieldValues: readonly FieldValueRow[];
}

export async function readChart({ Asset, FieldValues }: Tables, assetID: string): Promise<Chart> {
  const [sections, components, tasks] = await Promise.all([
    Asset.db.getData2<AssetSectionRow>(
      'AssetSections',
      sql`SELECT * FROM AssetSections WHERE assetID = ${assetID} AND deleted = 0`,
    ),
    Asset.db.getData2<ComponentRow>(
      'Components',
      sql`SELECT * FROM Components WHERE assetID = ${assetID} AND deleted = 0`,
    ),
    Asset.db.getData2<ComponentTaskRow>(
      'ComponentTasks',
      sql`SELECT * FROM ComponentTasks WHERE deleted = 0 AND componentID IN (
        SELECT componentID FROM Components WHERE assetID = ${assetID} AND deleted = 0)`,
    ),
  ]);
  const fieldValues = await FieldValues.getFieldValuesByItems([
    ...components.map((component) => component.componentID),
    ...tasks.map((task) => task.componentTaskID),
  ]);
  return { sections, components, tasks, fieldValues };
}

/** Rows of charts that are still to be stored. */
export class NewChart {
  readonly sections: WholeRow<AssetSectionRow>[] = [];
  readonly components: WholeRow<ComponentRow>[] = [];
  readonly tasks: WholeRow<ComponentTaskRow>[] = [];
  readonly fieldValues: WholeRow<FieldValueRow>[] = [];

  /** Parents go before what refers to them: the server learns of them in this order. */
  async save({ AssetSections, Components, ComponentTasks, FieldValues }: Tables): Promise<void> {
    await AssetSections.saveNewEntities(this.sections);
    await Components.saveNewEntities(this.components);
    await ComponentTasks.saveNewEntities(this.tasks);
    await FieldValues.saveNewEntities(this.fieldValues);
  }
}

/** The rows that have an id in a column of theirs, in any letter case; null finds those without one. */
export function groupByID<Row>(
  rows: readonly Row[],
  idOf: (row: Row) => string | null,
): (id: string | null) => readonly Row[] {
  const keyOf = (id: string | null) => id?.toLowerCase() ?? '';
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const key = keyOf(idOf(row));
    const group = groups.get(key);
    if (group) group.push(row);
    else groups.set(key, [row]);
  }
  return (id) => groups.get(keyOf(id)) ?? [];
}
