/*
 * Turns the user's choice of tasks into a completion request, a move to another column or a
 * message. updateTaskStatus starts from the marks and a chosen column, completeTasks from tasks
 * that the caller passes. Both hand completions to `complete` of useTaskCompletion, whose window
 * the screen has to draw; moves to columns that are not complete bypass it and go to
 * patchTaskStatusUpdate.
 */
import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { BoardStatuses } from '@/app/constants/seededIDs';
import { attempt } from '@/app/kit/hooks/useAction';
import { useMarks } from '@/app/kit/lists/useMarks';
import { textsOf, translator } from '@/app/strings/translator';
import type { SelectedStatus } from '@/app/tasks/completion/completionDecision';
import type { TaskCompletionRequest } from '@/app/tasks/completion/completionDraft';
import { useTaskCompletion } from '@/app/tasks/completion/useTaskCompletion';
import {
  patchTaskStatusUpdate,
  tellAlreadyComplete,
  tellNoTasks,
  tellNothingSelected,
} from '@/app/widgets/tasks/taskOperations';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { BoardColumnRow } from '@/KorvaneLib/Database/tables/maintenance/BoardColumnsTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { trackEvent } from '@/platform/analytics';

const text = textsOf('scenes.reliability.tasklist');

/** Asks before tasks that stand in another complete column are completed again. */
function multiSelectTaskCompleteFlow(
  tasks: readonly TaskView[],
  target: SelectedStatus,
  complete: (request: TaskCompletionRequest) => void,
): void {
  const request = { selectedTaskList: tasks, selectedStatus: target };
  // Say that one of three tasks is completed, and in the target column itself. Then 1 < 3 makes
  // hasOpen true, the question is skipped, and the request goes out with all three tasks.
  const completed = tasks.filter(({ completedOn }) => completedOn);
  const hasOpen = completed.length < tasks.length;
  if (
    completed.some(
      (task) =>
        isSameID(task.boardStatusID, target.boardStatusID) &&
        !isSameID(task.boardColumnID, target.boardColumnID),
    )
  ) {
    showAlertWithMultipleActions(`${translator('global.important')}!`, text('differentcompletestatusmsg'), [
      {
        text: translator('global.yes'),
        // The flag is set on this answer alone. The other answer sends the plain request if an
        // open task is among the chosen, and otherwise does nothing.
        onPress: () => complete({ ...request, updateTasksWithDiffCompleteStatus: true }),
      },
      { text: translator('global.no'), onPress: () => (hasOpen ? complete(request) : undefined) },
    ]);
  } else if (hasOpen) complete(request);
  else tellAlreadyComplete();
}

/** The marked tasks of a work order's list, and every way in which that list moves or completes tasks. */
export function useTaskSelection(tasks: readonly TaskView[], boardColumns: readonly BoardColumnRow[]) {
  const marks = useMarks((id) => tasks.some(({ taskID }) => taskID === id));
  const { complete, completionWindow } = useTaskCompletion(marks.stop);

  const completeTasks = (candidates: readonly TaskView[], workOrderID?: string) => {
    const open = candidates.filter(({ completedOn }) => !completedOn);
    if (open.length === 0) return tellNoTasks();
    // The first complete column of the board, or undefined if there is none or the columns have
    // not been read yet; the request is sent either way.
    const column = boardColumns.find(({ boardStatusID }) => boardStatusID === BoardStatuses.COMPLETE);
    complete({
      selectedTaskList: open,
      selectedStatus: column,
      workOrderIDsToComplete: workOrderID ? [workOrderID] : [],
    });
  };
  const updateTaskStatus = (column: BoardColumnRow) => {
    // Taken from the current tasks, so a mark whose task has left the list does not count.
    const chosen = tasks.filter(({ taskID }) => marks.ids?.has(taskID!));
    if (chosen.length === 0) tellNothingSelected();
    else if (column.boardStatusID === BoardStatuses.COMPLETE) {
      trackEvent(TrackEvent.TASK_LIST_STATUS_CHANGED_TO_COMPLETE_PRESSED);
      multiSelectTaskCompleteFlow(chosen, column, complete);
    } else if (chosen.some(({ completedOn }) => completedOn)) {
      // One completed task holds back the move for all: with four chosen and one of them
      // completed, none moves.
      showAutoDismissAlert(translator('utils.alerts.title.error'), text('noncompletestatuserrormsg'));
    } else {
      // Ends the selection before the move is written and without waiting for its outcome.
      marks.stop();
      void attempt('TasksList.move', () => patchTaskStatusUpdate(column, chosen));
    }
  };
  return { marks, completeTasks, updateTaskStatus, completionWindow };
}
