/*
 * Gives task lists their rows together with the windows that the rows open. renderTask makes a
 * cell whose press depends on `selected`: while it is null, a press opens the details and a long
 * press holds the task for the menu; otherwise a press toggles the mark and there is no long
 * press. The held task and the requested form live in state here and rowWindows draws from them,
 * so a screen that leaves out rowWindows would show neither menu nor form.
 */
import { useState } from 'react';

import { TaskLongPressMenuList } from '@/app/constants/menus';
import { TaskRoute } from '@/app/constants/routes';
import { FormWindow } from '@/app/forms/FormWindow';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { LongPressModal } from '@/app/kit/menus/LongPressModal';
import type { Navigation } from '@/app/kit/navigation/routes';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { TaskForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { TaskListCell } from './TaskListCell';

interface TaskRowsSettings {
  navigation: Pick<Navigation, 'push'>;
  /** The ids of the marked tasks; null as long as none are being selected. */
  selected: { has(taskID: string): boolean } | null;
  /**
   * Governs only the menu's 'select' entry; a selection already begun goes on whatever the value.
   */
  canSelect: boolean;
  showsDue: boolean;
  /** Begins the selection too. */
  onToggle: (task: TaskView) => void;
  onComplete: (task: TaskView) => void;
  onDelete: (task: TaskView) => void;
}

/** What the rows of every task list do: open the task, its forms and its menu. The screen draws `rowWindows`. */
export function useTaskRows({
  navigation,
  selected,
  canSelect,
  showsDue,
  onToggle,
  onComplete,
  onDelete,
}: TaskRowsSettings) {
  const [held, setHeld] = useState<TaskView | null>(null);
  const [inspection, setInspection] = useState<{ form: TaskForm; task: TaskView } | null>(null);
  const open = preventDoubleTap((taskView: TaskView) =>
    navigation.push(TaskRoute.TASK_DETAILS, { taskView }),
  );
  const closeMenu = () => setHeld(null);

  const renderTask = (task: TaskView, showAssetName = true) => (
    <TaskListCell
      item={task}
      showAssetName={showAssetName}
      renderDurationBadge={showsDue}
      showCheckBox={selected !== null}
      showChevronRight={selected === null}
      isItemSelected={selected?.has(task.taskID!)}
      onPress={selected ? onToggle : open}
      onLongPress={selected ? undefined : setHeld}
      onShowFormPressed={(form) => setInspection({ form, task })}
    />
  );
  // A task may have asset details without an assetID; the form window then gets null in place of
  // the asset.
  const asset = inspection?.task.taskDetails.asset;
  const rowWindows = (
    <>
      {held ? (
        <RenderModalView type={null} paddingTop={0} onBackPressed={closeMenu}>
          <LongPressModal
            menuList={TaskLongPressMenuList.filter(({ id }) => canSelect || id !== 'select')}
            onMenuPressed={({ id }) => {
              // The menu can close before the action runs: setHeld takes effect at the next
              // render, and `held` in this closure is still the pressed task.
              closeMenu();
              // Any id besides 'select' and 'complete' runs onDelete, so a menu entry with a new
              // id needs its own branch here.
              (id === 'select' ? onToggle : id === 'complete' ? onComplete : onDelete)(held);
            }}
            onModalCancelPressed={closeMenu}
            componentToPassDown={
              <TaskListCell
                item={held}
                showChevronRight={false}
                renderDurationBadge={showsDue}
                onPress={closeMenu}
              />
            }
          />
        </RenderModalView>
      ) : null}
      {inspection ? (
        <FormWindow
          entry={inspection.form}
          taskID={inspection.task.taskID}
          asset={asset?.assetID ? asset : null}
          onClose={() => setInspection(null)}
        />
      ) : null}
    </>
  );
  return { renderTask, rowWindows };
}
