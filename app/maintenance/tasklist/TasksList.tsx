/*
 * Shows one work order in two tabs, its tasks and its parts. readWorkOrder fetches the work order,
 * its filtered tasks and its board columns; these feed the selection hook, whose marks in turn
 * feed the row hook, so the hooks have to run in that order. Completing from a row, from an
 * asset's section or from the floating menu goes through the one completeTasks. The tasks tab
 * shows either the list or the map, both with the same renderRow. The windows are drawn beside the
 * tabs, so a switch from list to map leaves them mounted.
 */
import { TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useLayoutEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { WOListType } from '@/app/constants/filterValues';
import { type MenuEntry, MenuIDs, TaskListFloatingButtonMenuList } from '@/app/constants/menus';
import type { TaskRoute } from '@/app/constants/routes';
import { TimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { useKeyboardVisibility } from '@/app/kit/hooks/useKeyboardVisibility';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadFailure, tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { FloatingButtonWithMenu } from '@/app/kit/menus/FloatingButtonWithMenu';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { TopTabs } from '@/app/kit/navigation/TopTabs';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { CreateEditWorkOrder } from '@/app/maintenance/editor/CreateEditWorkOrder';
import type { ShownFilters } from '@/app/maintenance/filters/ShownFilters';
import { useBulkEditing } from '@/app/maintenance/useBulkEditing';
import type { WOListKind } from '@/app/maintenance/workOrderCounts';
import { TaskPartList } from '@/app/parts/TaskPartList';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { CreateEditTaskScreen } from '@/app/tasks/editor/CreateEditTaskScreen';
import { TimerWindow } from '@/app/tasks/TimerWindow';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { deleteTask, tellAlreadyComplete } from '@/app/widgets/tasks/taskOperations';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { trackEvent } from '@/platform/analytics';
import { StatusMenu, useListSettings } from './headerMenus';
import { TaskListView } from './TaskListView';
import { TaskMap } from './TaskMap';
import { sectionCaption } from './taskOrder';
import { useTaskRows } from './useTaskRows';
import { useTaskSelection } from './useTaskSelection';

interface TasksListParams {
  workOrderID: string;
  /** The title until the work order has been read. */
  workOrderName?: string | null;
  /** For a work order that names no board. */
  boardID?: string | null;
  /** Of the list that it was opened from. */
  filterType?: WOListKind;
}

declare global {
  interface RouteParams {
    [TaskRoute.TASK_LIST]: TasksListParams;
  }
}

const text = textsOf('scenes.reliability.tasklist');

/**
 * The work order is read first because its own boardID wins over the given one and decides which
 * columns to read; tasks and columns then load together. With no board from either side the
 * columns are an empty list, while the tasks are still read. If one of the reads fails, the whole
 * result is rejected.
 */
async function readWorkOrder(workOrderID: string, filters: ShownFilters, givenBoardID?: string | null) {
  const workOrder = await tables.WorkOrders.getLastViewedWorkOrder(workOrderID);
  const boardID = workOrder?.boardID ?? givenBoardID;
  const [tasks, columns] = await Promise.all([
    tables.Tasks.getTaskViewsByWorkOrder(workOrderID, filters),
    boardID ? tables.BoardColumns.getBoardColumnsNotPending(boardID) : [],
  ]);
  return { workOrder, boardID, tasks, columns };
}

const askToDelete = (task: TaskView) =>
  showAlertWithMultipleActions(
    translator('utils.alerts.title.delete'),
    translator('utils.alerts.title.deletetitle'),
    [
      { text: translator('global.cancel') },
      {
        text: translator('utils.alerts.title.delete'),
        onPress: () => void attempt('TasksList.delete', () => deleteTask(task)),
      },
    ],
  );

/** One work order: its tasks as a list or on a map, and its parts. */
export function TasksList({ navigation, route: { params } }: ScreenProps<typeof TaskRoute.TASK_LIST>) {
  const { workOrderID, boardID, filterType } = params;
  const common = useAppSelector((state) => state.workOrderFiltersReducer);
  // Where its tasks come from was asked of whole lists.
  const own = { ...common, source: [], integrationType: [] };
  // useState takes `own` on the first render only. A later change of the common filters therefore
  // leaves this list as it is, until a reset puts in the `own` of the latest render.
  const [filters, setFilters] = useState<ShownFilters>(own);
  const [searchText, setSearchText] = useState('');
  const changes = useChanges('Tasks', ...TASK_VIEW_TABLES);
  const {
    value: read,
    error,
    again,
  } = useRead(() => readWorkOrder(workOrderID, filters, boardID), [workOrderID, filters, boardID, changes]);
  // Until the first read has come, `tasks` is undefined and `columns` empty. The list and the map
  // receive that undefined, whereas the selection is given an empty array.
  const { workOrder, tasks, columns = [] } = read ?? {};
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.TASK_LIST_VIEWED), []));

  const allowsBulk = useBulkEditing();
  const { showsMap, isGrouped, settingsMenu } = useListSettings();
  const { marks, completeTasks, updateTaskStatus, completionWindow } = useTaskSelection(tasks ?? [], columns);
  const { renderTask, rowWindows } = useTaskRows({
    navigation,
    selected: marks.ids,
    canSelect: allowsBulk,
    showsDue: false,
    onToggle: ({ taskID }) => marks.toggle(taskID!),
    onComplete: (task) => {
      // Checked here because completeTasks drops completed tasks: for a single completed one it
      // would be left with nothing and answer with tellNoTasks instead. The early return also
      // keeps the press from being tracked.
      if (task.completedOn) return tellAlreadyComplete();
      trackEvent(TrackEvent.TASK_LIST_MENU_COMPLETE_PRESSED);
      completeTasks([task]);
    },
    onDelete: askToDelete,
  });
  const renderRow = (task: TaskView, above: TaskView | undefined) => {
    // A caption of '' is not null and still draws its Text. That happens when a task without a
    // section name follows one in 'Motor', since '' differs from 'Motor'. With no task above, the
    // comparison is with '', so a nameless first task gets no caption.
    const caption = isGrouped ? sectionCaption(task, above) : null;
    return (
      <>
        {caption === null ? null : <Text style={styles.caption}>{caption}</Text>}
        {renderTask(task, !isGrouped)}
      </>
    );
  };

  const [tab, setTab] = useState(0);
  const isSelecting = marks.ids !== null;
  useBackAction(isSelecting ? marks.stop : null);
  // There is no dependency list, so the options are set again after each render: the header's
  // handlers and elements close over marks, columns, tab and settingsMenu. With a list that missed
  // one of them, the header would go on acting on an old selection.
  useLayoutEffect(() => {
    navigation.setOptions({
      title: workOrder?.name || params.workOrderName || text('headerrighttitle'),
      headerLeft: isSelecting
        ? () => (
            <HeaderRightLink
              label={text('cancel')}
              accessibilityLabel={text('cancel')}
              onPress={marks.stop}
            />
          )
        : headerArrow,
      // The status menu wins over the tab: it stays during a selection even with the parts open.
      // Otherwise the settings are offered beside the tasks, tab 0, alone.
      headerRight: () =>
        isSelecting ? (
          <StatusMenu columns={columns} onChosen={updateTaskStatus} />
        ) : tab === 0 ? (
          settingsMenu
        ) : null,
    });
  });

  const timerSetting = useAppSelector((state) => state.globalSettings.timerConfigurationModal);
  // The floating menu's ids are looked up here. An id without an entry gives undefined and is
  // filtered out, so a new menu entry needs its line in this record.
  const isOffered: Record<string, boolean> = {
    addTask: !workOrder?.completed,
    [MenuIDs.ADD_TIMER]: new TimerConfigurationModalHelper(timerSetting).allowWorkOrderTimers(),
    editWorkOrder: true,
    completeWorkOrder: allowsBulk,
  };
  /** The id of the menu's entry whose window is open. */
  const [opened, open] = useState<string>();
  const close = () => open(undefined);
  const choose = ({ id }: MenuEntry) => {
    // This entry acts at once and opens no window. Any other id is kept in `opened`, and the
    // windows at the end of the render compare with it.
    if (id !== 'completeWorkOrder') return open(id);
    // Passing the work order's id puts it into the request along with its tasks. Of five tasks
    // with three completed, the request holds two tasks and the id; with all five completed,
    // completeTasks stops at tellNoTasks and sends no request.
    trackEvent(TrackEvent.TASK_LIST_MENU_COMPLETE_WORKORDER_PRESSED);
    // Those too that the filters hide.
    void attempt(
      'TasksList.completeWorkOrder',
      async () => completeTasks(await tables.Tasks.getTaskViewsByWorkOrder(workOrderID), workOrderID),
      tellReadFailure,
    );
  };
  const [isTyping] = useKeyboardVisibility();
  const floatingButton =
    read && !isSelecting && !isTyping ? (
      <FloatingButtonWithMenu
        buttonType="dots-vertical"
        menuList={TaskListFloatingButtonMenuList.filter(({ id }) => isOffered[id!])}
        onMenuItemPressed={preventDoubleTap(choose)}
      />
    ) : null;

  const completeAsset = (ofAsset: readonly TaskView[]) => {
    trackEvent(TrackEvent.TASK_LIST_ASSET_COMPLETE_PRESSED);
    completeTasks(ofAsset);
  };
  // After a failed read the failure with its retry takes the place of the whole list, floating
  // menu included. The same element goes to the map as `list`.
  const list = error ? (
    <ReadFailure again={again} />
  ) : (
    <Page>
      <TaskListView
        tasks={tasks}
        isGrouped={isGrouped}
        searchText={searchText}
        filters={filters}
        renderRow={renderRow}
        onSearch={setSearchText}
        onFilters={setFilters}
        onResetFilters={() => setFilters(own)}
        onCompleteAsset={allowsBulk ? completeAsset : undefined}
      />
      {floatingButton}
    </Page>
  );
  const map = (
    <TaskMap
      workOrderID={workOrderID}
      tasks={tasks}
      list={list}
      renderRow={renderRow}
      floatingButton={filterType === WOListType.COMPLETED ? null : floatingButton}
    />
  );
  const layout = useAppSelector((state) => state.taskCellLayout);
  return (
    <Page wide>
      <TopTabs
        // A swipe moves the map.
        swipeEnabled={!showsMap}
        onChange={setTab}
        tabs={[
          {
            title: translator('global.entities.tasks_plural'),
            testID: 'taskstab',
            content: showsMap ? map : list,
          },
          {
            title: translator('global.entities.parts_plural'),
            testID: 'partstab',
            content: <TaskPartList workOrderID={workOrderID} layout={layout} />,
          },
        ]}
      />
      {opened === 'addTask' ? (
        <CreateEditTaskScreen
          workOrderID={workOrderID}
          boardID={read?.boardID ?? null}
          boardColumnID={columns[0]?.boardColumnID ?? null}
          onModalCancel={close}
          onSavePressed={close}
        />
      ) : null}
      {opened === MenuIDs.ADD_TIMER ? (
        <TimerWindow autopopulateIDs={{ workOrderID }} onClose={close} />
      ) : null}
      {opened === 'editWorkOrder' ? (
        <CreateEditWorkOrder workOrder={{ workOrderID }} onModalCancel={close} />
      ) : null}
      {rowWindows}
      {completionWindow}
    </Page>
  );
}

const styles = StyleSheet.create({
  caption: { ...globalSS.fs2point5, ...globalSS.color_Gray700, paddingHorizontal: 16, paddingVertical: 4 },
});
