/*
 * Lists the tasks of one work order beneath a card that shows the order. The tasks are read for
 * the order and the flow, and typing then filters them in memory, without another query. For a
 * check-in the candidates come from the ids that the work order brought along in `tasks`, so it
 * has to be a row from the check-in query.
 */
import { useState } from 'react';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { type InventoryFlow, isCheckIn } from '@/app/inventory/InventoryFlow';
import { WorkOrderCard } from '@/app/inventory/WorkOrderCard';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadState } from '@/app/kit/lists/ReadState';
import { searchRows } from '@/app/kit/lists/searchData';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { getTaskCellDataForInventory } from '@/app/widgets/tasks/getTaskCellDataAsView';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { getTaskCellTitle } from '@/KorvaneLib/Database/tables/maintenance/taskCellText';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { PickerPage } from './PickerPage';
import type { PickedWorkOrder } from './SelectWorkOrder';
import { usePick, type WorkPickerProps } from './usePick';

function getTasksForWO(
  { workOrderID, tasks }: PickedWorkOrder,
  flow: InventoryFlow | undefined,
): Promise<TaskView[]> {
  // A check-out needs just the order's id; `tasks` counts for a check-in alone.
  if (!isCheckIn(flow)) return tables.Tasks.getTaskViewsByWorkOrder(workOrderID!);
  // The objects come without brackets around them, so '{"taskID":"a"},{"taskID":"b"}' becomes an
  // array that yields the ids a and b. Null or undefined becomes '[]' and yields none; text that
  // isn't JSON makes the parse throw.
  const counted: { taskID: string }[] = JSON.parse(`[${tasks ?? ''}]`);
  return tables.Tasks.getTaskViewsForInventoryCheckIn(
    counted.map(({ taskID }) => taskID),
    flow?.selectedProduct?.productID,
  );
}

/** The tasks of a work order that parts can go to, or come back from. */
export function SelectWorkOrderTask(
  props: WorkPickerProps<TaskView> & { workOrderDetails: PickedWorkOrder },
) {
  const { workOrderDetails: workOrder, flow } = props;
  const layout = useAppSelector((state) => state.taskCellLayout);
  // The search text is no dependency here, since it is applied to the tasks already read.
  const { value: tasks, error, again } = useRead(() => getTasksForWO(workOrder, flow), [workOrder, flow]);
  const [searchText, setSearchText] = useState('');
  const [chosenID, pick] = usePick(props);
  // The search runs over all tasks read, and the cut to the limit comes after it, so a task beyond
  // the limit can still be found by typing. The title is built with the person's cell layout.
  const shown = searchRows(tasks ?? [], searchText, (task) => [
    task.taskExternalMessagingID,
    getTaskCellTitle(layout, task),
    task.description,
  ]);

  // `ReadState` gets `tasks`, not `shown`, so it judges the read itself and not what the search
  // left over. The rows pass a null name because their content comes as children.
  return (
    <PickerPage header={props.header} onSearch={setSearchText}>
      <FlatListBase
        key={searchText}
        {...testProps('taskPicker')}
        data={shown.slice(0, LIST_MAX_LIMIT)}
        keyExtractor={({ taskID }) => taskID!}
        renderItem={({ item }) => (
          <ChoiceRow
            name={null}
            isChosen={isSameID(item.taskID, chosenID)}
            onPress={() => pick(item.taskID, item)}
          >
            {getTaskCellDataForInventory(layout, item)}
          </ChoiceRow>
        )}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={
          <>
            <WorkOrderCard workOrder={workOrder} />
            <ListTitle title={translator('scenes.tools.inventory.selecttask')} />
          </>
        }
        ListEmptyComponent={<ReadState value={tasks} error={error} again={again} />}
        keyboardDismissMode="on-drag"
      />
    </PickerPage>
  );
}
