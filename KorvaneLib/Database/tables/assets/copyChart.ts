/*
 * Clones a chart from the top down and collects the clones in a `NewChart`, which is stored in one
 * go at the end. Each clone is made before its children, because they need its new id: section,
 * then component, then task, with custom values hung on the last two.
 */
import { holdsID } from '@/KorvaneLib/Database/conversions';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { groupByID, NewChart, type Chart } from './chart';

/** Gives an asset a copy of a chart that belongs to no program. */
export async function copyChart(tables: Tables, chart: Chart, assetID: string): Promise<void> {
  const copies = new NewChart();
  const sectionIDs = chart.sections.map(({ assetSectionID }) => assetSectionID);
  // A component whose section is not in the chart, say because it was deleted, is filed under
  // null. Otherwise no pass below would reach it and it would be lost.
  const componentsOf = groupByID(chart.components, ({ assetSectionID }) =>
    holdsID(sectionIDs, assetSectionID) ? assetSectionID : null,
  );
  const tasksOf = groupByID(chart.tasks, (task) => task.componentID);
  const valuesOf = groupByID(chart.fieldValues, (value) => value.itemID);

  const copyValues = async (fromID: string, itemID: string) => {
    for (const value of valuesOf(fromID)) {
      const copy = await tables.FieldValues.cloneEntity({ ...value });
      copies.fieldValues.push({ ...copy, itemID });
    }
  };
  const copyComponents = async (fromID: string | null, assetSectionID: string | null) => {
    for (const component of componentsOf(fromID)) {
      const copy = await tables.Components.cloneEntity({ ...component });
      Object.assign(copy, { assetID, assetSectionID, programComponentID: null, updateFromProgram: 0 });
      copies.components.push(copy);
      await copyValues(component.componentID!, copy.componentID!);
      for (const task of tasksOf(component.componentID)) {
        const taskCopy = await tables.ComponentTasks.cloneEntity({ ...task });
        const { componentID } = copy;
        // The task must point to the cloned component, not to the one it was read from.
        const own = { componentID, programComponentTaskID: null, updateFromProgram: 0 };
        copies.tasks.push({ ...taskCopy, ...own });
        await copyValues(task.componentTaskID!, taskCopy.componentTaskID!);
      }
    }
  };

  for (const section of chart.sections) {
    const copy = await tables.AssetSections.cloneEntity({ ...section });
    copies.sections.push({ ...copy, assetID, programSectionID: null, updateFromProgram: 0 });
    await copyComponents(section.assetSectionID, copy.assetSectionID!);
  }
  // Components outside the sections stay outside in the copy.
  await copyComponents(null, null);
  // Saving waits until everything is cloned, so a clone that fails leaves no rows behind from
  // here.
  await copies.save(tables);
}
