import dayjs from 'dayjs';

import { groupBy } from '@/app/kit/lists/groupBy';
import { searchRows } from '@/app/kit/lists/searchData';
import { translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

export interface AssetTaskSection {
  key: string;
  /** Over the first asset of each group, where there are several groups. */
  assetGroupDescription: string;
  title: string;
  data: TaskView[];
}

export const searchTasks = (tasks: readonly TaskView[], searchText: string): readonly TaskView[] =>
  searchRows(tasks, searchText, ({ taskDetails: { desc, asset, taskType }, tags, status }) => [
    desc,
    asset.name,
    taskType.desc,
    status,
    ...tags.map(({ name }) => name),
  ]);

/** Open tasks as they come, then the others in the order in which they were completed. */
export const sortByCompleted = (tasks: readonly TaskView[]): TaskView[] => [
  ...tasks.filter(({ completedOn }) => !completedOn),
  ...tasks
    .filter(({ completedOn }) => completedOn)
    .sort((one, other) => dayjs(one.completedOn).diff(other.completedOn)),
];

/** A section for each asset, group by group; in it the tasks of one part of the asset stand together. */
export function groupByAsset(tasks: readonly TaskView[]): AssetTaskSection[] {
  const groups = groupBy(tasks, (task) => task.taskDetails.asset.assetGroupID);
  return groups.flatMap(({ data: ofGroup }) =>
    groupBy(ofGroup, (task) => task.taskDetails.asset.id).map(({ data: ofAsset }, index) => {
      const { id, unitID, name, assetGroupDescription } = ofAsset[0].taskDetails.asset;
      return {
        key: id ?? 'none',
        assetGroupDescription: (index === 0 && groups.length > 1 && assetGroupDescription) || '',
        title: assetTitle({ unitID, description: name || translator('scenes.reliability.tasklist.noasset') }),
        data: groupBy(ofAsset, (task) => task.taskDetails.assetSection.id).flatMap(({ data }) =>
          sortByCompleted(data),
        ),
      };
    }),
  );
}

/** The name of a task's section where it differs from that of the task above; null where no caption stands. */
export function sectionCaption(task: TaskView, above: TaskView | undefined): string | null {
  const name = task.taskDetails.assetSection.name ?? '';
  return name === (above?.taskDetails.assetSection.name ?? '') ? null : name;
}
