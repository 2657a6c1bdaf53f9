/*
 * Copies a component or a whole section of an asset, with the tasks and custom values in it. The
 * tables make the copies, which carry both their new ids and those of their originals.
 * `saveCopies` uses these pairs to bring the custom values across, and gathers everything in a
 * `NewChart` that is saved at the end.
 */
import type { Tables } from '@/KorvaneLib/Database/registry';
import { groupByID, NewChart } from '@/KorvaneLib/Database/tables/assets/chart';
import type { ComponentCopy } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import { inWholeCharts } from '@/KorvaneLib/Database/tables/pm/inWholeCharts';

import type { ChartComponent, ChartSection } from './chartRows';

/** Stores the copies with their tasks, and the custom values of both. */
async function saveCopies(
  within: Tables,
  chart: NewChart,
  components: readonly ComponentCopy[],
): Promise<void> {
  const tasks = components.flatMap((component) => component.compTasks ?? []);
  chart.components.push(...components);
  chart.tasks.push(...tasks);
  // Pairs the id of each original with that of its copy: values are looked up by the first and
  // stored under the second.
  const pairs = [
    ...components.map((copy) => ({ from: copy.oldComponentID, itemID: copy.componentID })),
    ...tasks.map((copy) => ({ from: copy.oldComponentTaskID ?? null, itemID: copy.componentTaskID })),
  ];
  const values = await within.FieldValues.getFieldValuesByItems(pairs.map(({ from }) => from));
  const valuesOf = groupByID(values, (value) => value.itemID);
  for (const { from, itemID } of pairs) {
    for (const value of valuesOf(from)) {
      // `itemID` has to come after the spread, or the cloned value would still belong to the
      // original.
      chart.fieldValues.push({ ...(await within.FieldValues.cloneEntity({ ...value })), itemID });
    }
  }
  await chart.save(within);
}

/** The copy stands beside its original, and follows a program if that does. */
export const duplicateComponent = ({ id, compTasks }: ChartComponent): Promise<void> =>
  inWholeCharts(async (within) => {
    await within.Components.refuseIfClosed(id);
    // `componentTaskID` may be absent from the type of a chart task, so it is filled from `id`.
    const tasks = compTasks.map((task) => ({ ...task, componentTaskID: task.id }));
    const copies = await within.Components.duplicateComponents([{ componentID: id, compTasks: tasks }]);
    await saveCopies(within, new NewChart(), copies);
  });

export const duplicateSection = ({ id, sectionComponents }: ChartSection): Promise<void> =>
  inWholeCharts(async (within) => {
    await within.AssetSections.refuseIfClosed(id);
    const stored = await within.AssetSections.getEntity(id);
    if (!stored) throw new Error(`AssetSections has no row ${id}`);
    // The row is read afresh because the section of the list has `isLinked` in place of the stored
    // flag. The packed components come from the list.
    const copy = await within.AssetSections.duplicateAssetSection({ ...stored, sectionComponents });
    const chart = new NewChart();
    chart.sections.push(copy);
    await saveCopies(within, chart, copy.sectionComponents ?? []);
  });
