import dayjs from 'dayjs';

import { translator } from '@/app/strings/translator';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

export interface AssetTaskSection {
  key: string;
  /** Over the first asset of each group, where there are several groups. */
  assetGroupDescription: string;
  title: string;
  data: TaskView[];
}

/** Blanks alone are no search; beside other text they count. */
export function searchTasks(tasks: readonly TaskView[], searchText: string): readonly TaskView[] {
  if (!searchText.trim()) return tasks;
  const sought = searchText.toLowerCase();
  return tasks.filter(({ taskDetails: { desc, asset, taskType }, tags, status }) =>
    [desc, asset.name, taskType.desc, status, ...tags.map(({ name }) => name)].some((text) =>
      text?.toLowerCase().includes(sought),
    ),
  );
}

/** Open tasks as they come, then the others in the order in which they were completed. */
export const sortByCompleted = (tasks: readonly TaskView[]): TaskView[] => [
  ...tasks.filter(({ completedOn }) => !completedOn),
  ...tasks
    .filter(({ completedOn }) => completedOn)
    .sort((one, other) => dayjs(one.completedOn).diff(other.completedOn)),
];

/** The groups are in the order of their first tasks. */
export function groupTasks(
  tasks: readonly TaskView[],
  keyOf: (task: TaskView) => string | null,
): TaskView[][] {
  const groups = new Map<string | null, TaskView[]>();
  for (const task of tasks) {
    const group = groups.get(keyOf(task));
    if (group) group.push(task);
    else groups.set(keyOf(task), [task]);
  }
  return [...groups.values()];
}

/** A section for each asset, group by group; in it the tasks of one part of the asset stand together. */
export function groupByAsset(tasks: readonly TaskView[]): AssetTaskSection[] {
  const groups = groupTasks(tasks, (task) => task.taskDetails.asset.assetGroupID);
  return groups.flatMap((ofGroup) =>
    groupTasks(ofGroup, (task) => task.taskDetails.asset.id).map((ofAsset, index) => {
      const { id, unitID, name, assetGroupDescription } = ofAsset[0]!.taskDetails.asset;
      return {
        key: id ?? 'none',
        assetGroupDescription: (index === 0 && groups.length > 1 && assetGroupDescription) || '',
        title: [unitID, name || translator('scenes.reliability.tasklist.noasset')]
          .filter(Boolean)
          .join(' - '),
        data: groupTasks(ofAsset, (task) => task.taskDetails.assetSection.id).flatMap(sortByCompleted),
      };
    }),
  );
}

/** The name of a task's section where it differs from that of the task above; null where no caption stands. */
export function sectionCaption(task: TaskView, above: TaskView | undefined): string | null {
  const name = task.taskDetails.assetSection.name ?? '';
  return name === (above?.taskDetails.assetSection.name ?? '') ? null : name;
}
