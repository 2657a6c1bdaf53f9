/*
 * Shows the column a task stands in and lets the person move it to another. A choice in the sheet
 * goes to `moveTo`, which stores a move to an open column directly, but hands a complete column to
 * the completion window. When that window closes after a completion, `leave` looks up whether the
 * work order is complete too and takes the person off the screen.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';

import { BoardStatuses } from '@/app/constants/seededIDs';
import { attempt } from '@/app/kit/hooks/useAction';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { textsOf } from '@/app/strings/translator';
import { useTaskCompletion } from '@/app/tasks/completion/useTaskCompletion';
import { patchTaskStatusUpdate, tellAlreadyComplete } from '@/app/widgets/tasks/taskOperations';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardColumnRow } from '@/KorvaneLib/Database/tables/maintenance/BoardColumnsTable';
import { leaveCompletedTask, type Level } from './leaveCompletedTask';
import type { TaskDetailsData } from './readTaskDetails';

const text = textsOf('scenes.reliability.taskdetails');

/** The task's column. Another one is stored at once; a complete one leads through the completion and off the screen. */
export function StatusRow({ task, boardColumns }: Pick<TaskDetailsData, 'task' | 'boardColumns'>) {
  const navigation = useNavigation<Level>();
  const [isChoosing, setIsChoosing] = useState(false);
  // Runs after the completion, so the answer counts this task as done. A task without a work order
  // skips the query and leaves with false.
  const leave = async () => {
    const { workOrderID } = task;
    leaveCompletedTask(
      navigation,
      Boolean(workOrderID && (await tables.WorkOrders.isWorkOrderComplete(workOrderID))),
    );
  };
  // The callback runs only when tasks were completed; a cancelled window leaves the person here. A
  // failure in `leave` concerns the lookup or the navigation, not the completion, hence the
  // message for failed reads.
  const { complete, completionWindow } = useTaskCompletion(
    () => void attempt('TaskDetails.leave', leave, tellReadFailure),
  );

  const moveTo = async ({ boardColumnID, boardID, boardStatusID, name }: BoardColumnRow) => {
    const isThere = isSameID(boardID, task.boardID) && name === task.status;
    // Choosing the column where the task already stands changes nothing, unless it is a complete
    // one. That goes on to the checks below, because standing there doesn't prove that the task
    // has been completed.
    if (isThere && task.boardStatusID !== BoardStatuses.COMPLETE) return;
    if (boardStatusID !== BoardStatuses.COMPLETE) await patchTaskStatusUpdate({ boardColumnID }, [task]);
    // An open task may stand there too, and is completed where it is.
    else if (task.completedOn && isSameID(boardColumnID, task.boardColumnID)) tellAlreadyComplete();
    else
      complete({
        selectedTaskList: [task],
        selectedStatus: { boardColumnID, boardStatusID },
        updateTasksWithDiffCompleteStatus: true,
      });
  };
  // Cancel is the last option, one past the columns. With three columns it has index 3,
  // `boardColumns[3]` is undefined, and the sheet just closes.
  const chosen = (index: number) => {
    setIsChoosing(false);
    const column = boardColumns[index];
    if (column) void attempt('TaskDetails.move', () => moveTo(column));
  };
  return (
    <>
      <SectionCard>
        <DetailSection
          title={text('status')}
          value={{ name: task.status }}
          showDefaultValue={false}
          clickable
          onPress={() => setIsChoosing(true)}
        />
      </SectionCard>
      {isChoosing ? (
        <ActionSheet
          title={text('movetask')}
          options={[...boardColumns.map(({ name }) => name), text('cancel')]}
          cancelButtonIndex={boardColumns.length}
          onPress={chosen}
        />
      ) : null}
      {completionWindow}
    </>
  );
}
