/*
 * Offers the tasks of one work order and puts that work order at the head of the list. The heading
 * is read as the list opens, separately from the tasks, so the list can appear before it. How a
 * task looks, in the field as well as in the rows, depends on the cell layout kept in the store.
 */
import { DetailSectionBadgeLabelNoFlex } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { useAppSelector } from '@/app/store/hooks';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { getTaskCellDataForInventory } from '@/app/widgets/tasks/getTaskCellDataAsView';
import { tables } from '@/KorvaneLib/Database/registry';
import { getTaskCellTitle } from '@/KorvaneLib/Database/tables/maintenance/taskCellText';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { ListHeading, shownChoice } from './selectorParts';
import { useHeadingRow } from './useHeadingRow';

interface TaskSelectorProps extends SelectorSettings<TaskView> {
  tasks?: readonly TaskView[] | null;
  /** Whose tasks are offered. */
  workOrderID?: string | null;
}

/** Picks among the tasks of a work order. */
export function TaskSelector({ tasks, workOrderID, ...settings }: TaskSelectorProps) {
  // Also turns the field's text into a count: two chosen tasks show "2", and a single one shows
  // "1" rather than its title.
  const { isMultiSelect = false } = settings;
  const layout = useAppSelector((state) => state.taskCellLayout);
  // workOrder is null before the first reading and after workOrderID changes, and the list then
  // has no heading. Its badge prefers externalID and falls back to displayID when that is empty.
  const [workOrder, readWorkOrder] = useHeadingRow(tables.WorkOrders, workOrderID);
  const table = tables.Tasks;
  return (
    <SelectorBase
      {...settings}
      title={table.getEntityName(isMultiSelect)}
      value={shownChoice(tasks, isMultiSelect, (task) => getTaskCellTitle(layout, task))}
      listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
      selectedItems={tasks}
      getRenderItemID={({ taskID }) => taskID ?? ''}
      renderListItem={({ item }) => getTaskCellDataForInventory(layout, item)}
      renderListHeaderComponent={() =>
        workOrder ? (
          <ListHeading>
            <DetailSectionBadgeLabelNoFlex
              title={workOrder.name ?? ''}
              idBadgeNumber={workOrder.externalID || workOrder.displayID}
            />
          </ListHeading>
        ) : null
      }
      listOpeningEventCallback={readWorkOrder}
      getData={(searchString) =>
        table.getSelectionListItems({
          searchString,
          selectedIDs: tasks?.map(({ taskID }) => taskID),
          workOrderID,
        })
      }
    />
  );
}
