import { sql } from '../../../../platform/database/sql';
import type { Tables } from '../../registry';
import type { ComponentTaskRow } from '../pm/ComponentTasksTable';
import type { AssetSectionRow } from './AssetSectionsTable';
import type { ComponentRow } from './ComponentsTable';

/** The preventive maintenance of an asset: live sections, components and their tasks. */
export interface Chart {
  sections: readonly AssetSectionRow[];
  components: readonly ComponentRow[];
  tasks: readonly ComponentTaskRow[];
}

export async function readChart({ Asset }: Tables, assetID: string): Promise<Chart> {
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
  return { sections, components, tasks };
}

/**
 * Saves new rows that belong to no program, parents before what is in them. Components of a deleted section stay
 * behind.
 */
export async function copyChart(tables: Tables, chart: Chart, assetID: string): Promise<void> {
  for (const section of chart.sections) {
    const copy = await tables.AssetSections.cloneEntity({ ...section });
    Object.assign(copy, { assetID, programSectionID: null, updateFromProgram: 0 });
    await tables.AssetSections.saveEntity(copy, undefined, true);
    await copyComponents(tables, chart, section.assetSectionID, assetID, copy.assetSectionID!);
  }
  await copyComponents(tables, chart, null, assetID, null);
}

async function copyComponents(
  tables: Tables,
  chart: Chart,
  fromSectionID: string | null,
  assetID: string,
  assetSectionID: string | null,
): Promise<void> {
  for (const component of chart.components) {
    if (component.assetSectionID !== fromSectionID) continue;
    const copy = await tables.Components.cloneEntity({ ...component });
    Object.assign(copy, { assetID, assetSectionID, programComponentID: null, updateFromProgram: 0 });
    await tables.Components.saveEntity(copy, undefined, true);
    await tables.FieldValues.cloneFieldValues(component.componentID!, copy.componentID!);
    await copyTasks(tables, chart, component.componentID!, copy.componentID!);
  }
}

async function copyTasks(tables: Tables, chart: Chart, fromID: string, componentID: string): Promise<void> {
  for (const task of chart.tasks) {
    if (task.componentID !== fromID) continue;
    const copy = await tables.ComponentTasks.cloneEntity({ ...task });
    Object.assign(copy, { componentID, programComponentTaskID: null, updateFromProgram: 0 });
    await tables.ComponentTasks.saveEntity(copy, undefined, true);
    await tables.FieldValues.cloneFieldValues(task.componentTaskID!, copy.componentTaskID!);
  }
}
