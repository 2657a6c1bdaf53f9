import type { Tables } from '@/KorvaneLib/Database/registry';
import { groupByID, readChart } from '@/KorvaneLib/Database/tables/assets/chart';
import { sql } from '@/platform/database/sql';
import { changeCopy, deleteTasks, leaveDeletedSections } from './chartCopies';
import type { ProgramAssetRow } from './ProgramAssetsTable';
import type { ProgramComponentPart } from './programParts';

const states = {
  following: { updateFromProgram: 1 },
  detached: { updateFromProgram: 0 },
  deleted: { updateFromProgram: 0, deleted: 1 },
} as const;

export type Following = keyof typeof states;

/**
 * Puts an asset's link to a program, and the first copy of each live part of it, into a new state. Where the copies are
 * to go, all go that still follow: also duplicates, and those of parts whose deletion hasn't reached the asset. Runs in
 * the transaction that `tables` belongs to.
 */
export async function changeProgramAsset(
  tables: Tables,
  programID: string,
  assetID: string,
  state: Following,
): Promise<void> {
  const changes = states[state];
  const links = await tables.ProgramAssets.db.getData2<ProgramAssetRow>(
    'ProgramAssets',
    sql`SELECT * FROM ProgramAssets WHERE programID = ${programID} AND assetID = ${assetID} AND deleted = 0`,
  );
  // An asset may have been linked twice, on two devices. A link left over would bring back all that was taken away.
  for (const link of state === 'following' ? links.slice(0, 1) : links) {
    await changeCopy(tables.ProgramAssets, link, changes);
  }

  const chart = await readChart(tables, assetID);
  const isDeletion = state === 'deleted';
  const reached = <Copy extends { updateFromProgram: ProgramAssetRow['updateFromProgram'] }>(
    copies: readonly Copy[],
  ) => (isDeletion ? copies.filter((copy) => copy.updateFromProgram === 1) : copies);
  const sectionsOf = groupByID(reached(chart.sections), (section) => section.programSectionID);
  const componentsOf = groupByID(reached(chart.components), (component) => component.programComponentID);
  const tasksOf = groupByID(chart.tasks, (task) => `${task.componentID} ${task.programComponentTaskID}`);

  const affected = <Copy>(copies: readonly Copy[], part: { deleted: unknown }) => {
    if (isDeletion) return copies;
    return part.deleted ? [] : copies.slice(0, 1);
  };

  const changeComponents = async (parts: readonly ProgramComponentPart[]) => {
    for (const part of parts) {
      for (const component of affected(componentsOf(part.programComponentID), part)) {
        await changeCopy(tables.Components, component, changes);
        if (isDeletion) {
          await deleteTasks(tables, chart, component);
          continue;
        }
        for (const task of part.tasks) {
          const copies = tasksOf(`${component.componentID} ${task.programComponentTaskID}`);
          for (const copy of affected(copies, task)) await changeCopy(tables.ComponentTasks, copy, changes);
        }
      }
    }
  };
  const parts = await tables.Programs.getProgramSectionAndComponentList(programID);
  for (const part of parts.programSections) {
    for (const section of affected(sectionsOf(part.programSectionID), part))
      await changeCopy(tables.AssetSections, section, changes);
    await changeComponents(part.components);
  }
  await changeComponents(parts.programComponents);
  await leaveDeletedSections(tables, chart);
}
