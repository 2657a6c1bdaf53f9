/*
 * Offers one action that gathers the uncompleted tasks from the given work orders and the given
 * single tasks, and sends them as one completion request. A caller has to draw completionWindow as
 * well.
 */
import { useAction } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { useTaskCompletion } from '@/app/tasks/completion/useTaskCompletion';
import { getUncompletedTasks } from '@/app/widgets/tasks/taskOperations';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

/** Completes whole work orders and single tasks, each task in the complete column of its own board. */
export function useGatheredCompletion() {
  const { complete, completionWindow } = useTaskCompletion();
  const [completeAll] = useAction(
    'useGatheredCompletion',
    async (workOrderIDs: readonly string[], tasks: readonly TaskView[]) => {
      const selectedTaskList = await getUncompletedTasks(
        workOrderIDs.map((workOrderID) => ({ workOrderID })),
        tasks,
      );
      // Without a list from getUncompletedTasks no request is made, not even for the work orders.
      if (selectedTaskList) complete({ selectedTaskList, workOrderIDsToComplete: workOrderIDs });
    },
    tellReadFailure,
  );
  return { completeAll, completionWindow };
}
