/*
 * Reads the tasks of one asset and shows them in sections by work order, with search, filters,
 * marking and completion. The hook holds the filters and the read, and its result comes into the
 * screen as the list prop; the marks come from the caller too. The screen itself keeps just the
 * search text and whether the filter window is open. Tasks to complete, from a row or a whole
 * section, go up through onComplete, while deletion is started here.
 */
import { TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { groupBy } from '@/app/kit/lists/groupBy';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import type { Navigation } from '@/app/kit/navigation/routes';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { ShownFilters } from '@/app/maintenance/filters/ShownFilters';
import { TaskListFilters } from '@/app/maintenance/filters/TaskListFilters';
import { WOTaskListFilterLabelsComponent } from '@/app/maintenance/filters/WOTaskListFilterLabelsComponent';
import { searchTasks } from '@/app/maintenance/tasklist/taskOrder';
import { TaskSectionHeader } from '@/app/maintenance/tasklist/TaskSectionHeader';
import { useTaskRows } from '@/app/maintenance/tasklist/useTaskRows';
import { useBulkEditing } from '@/app/maintenance/useBulkEditing';
import { countedFromToday } from '@/app/store/dateWindows';
import { useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { deleteTask } from '@/app/widgets/tasks/taskOperations';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { trackEvent } from '@/platform/analytics';

export function useAssetTasks(assetID: string) {
  // What is chosen here holds for this list alone, and until the filters of the work orders change.
  const common = useAppSelector((state) => state.assetWorkOrderFiltersReducer);
  // Holds the chosen filters together with the store's filters they were chosen over.
  const [own, setOwn] = useState<{ over: ShownFilters; filters: ShownFilters } | null>(null);
  // The comparison is by identity. Once the store holds a new filter object, the choice made over
  // the old one stops counting, with no effect needed to clear it.
  const filters = own?.over === common ? own.filters : common;
  // The filters are counted from today, so the day is a dependency like the asset and the filters:
  // without it, a list left open overnight would keep yesterday's windows. Changes in the named
  // tables start the read again as well.
  const reading = useRead(
    () => tables.Tasks.getTaskViewsByAsset(assetID, countedFromToday(filters)),
    [assetID, filters, useToday(), useChanges('Tasks', ...TASK_VIEW_TABLES)],
  );
  return {
    ...reading,
    filters,
    // Takes the complete filters, as TaskListFilters hands them over. An object with only the
    // changed fields would lose all the others.
    change: (changed: ShownFilters) => setOwn({ over: common, filters: changed }),
    reset: () => setOwn(null),
  };
}

interface AssetTaskListScreenProps {
  navigation: Pick<Navigation, 'push'>;
  list: ReturnType<typeof useAssetTasks>;
  /** The ids of the marked tasks; null as long as nothing is being selected. */
  selected: ReadonlySet<string> | null;
  /** Begins the selection too. */
  onToggle: (task: TaskView) => void;
  /**
   * Gets one task from a row or several from a section, in a list either way.
   */
  onComplete: (tasks: readonly TaskView[]) => void;
}

/** The tasks on an asset, under their work orders. */
export function AssetTaskListScreen({
  navigation,
  list: { value: tasks, error, again, filters, change, reset },
  selected,
  onToggle,
  onComplete,
}: AssetTaskListScreenProps) {
  const [searchText, setSearchText] = useState('');
  // A search goes over all tasks that were read; without one, only the first LIST_MAX_LIMIT are
  // shown. Text of nothing but spaces counts as no search.
  const sections = useMemo(() => {
    const shown = searchText.trim()
      ? searchTasks(tasks ?? [], searchText)
      : (tasks ?? []).slice(0, LIST_MAX_LIMIT);
    // Grouping comes after the cut, so a section holds just the shown tasks of its work order.
    // They share the work order, so the first one can give the title. Tasks without a work order
    // fall under the key 'none' with an empty title.
    return groupBy(shown, ({ workOrderID }) => workOrderID).map(({ key, data }) => ({
      key: key || 'none',
      title: data[0].workOrderName ?? '',
      data,
    }));
  }, [tasks, searchText]);
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.ASSET_WORK_ORDERS_TASKS_VIEWED), []));

  // Governs both ways to act on several tasks: marking rows, and the button that completes a
  // section.
  const allowsBulk = useBulkEditing();
  const { renderTask, rowWindows } = useTaskRows({
    navigation,
    selected,
    canSelect: allowsBulk,
    showsDue: true,
    onToggle,
    onComplete: (task) => {
      trackEvent(TrackEvent.ASSET_WORK_ORDERS_TASKS_LONGPRESS_MENU_COMPLETE_PRESSED);
      onComplete([task]);
    },
    // The row is not taken out by hand: the list shows what the read returns, and the read follows
    // changes in Tasks.
    onDelete: (task) => void attempt('AssetTaskListScreen.delete', () => deleteTask(task)),
  });
  // Passes on the tasks shown under the header, so during a search those are the ones that match.
  const completeSection = (ofWorkOrder: readonly TaskView[]) => {
    trackEvent(TrackEvent.ASSET_WORK_ORDERS_TASKS_COMPLETE_WORKORDER_PRESSED);
    onComplete(ofWorkOrder);
  };
  const [isFiltering, setIsFiltering] = useState(false);
  const closeFilters = () => setIsFiltering(false);
  // A failure takes the place of the list only while there are no tasks to show; rows from an
  // earlier read stay. Until the first read is done, the empty list shows an activity indicator,
  // so that loading does not look like an asset without tasks. The search text serves as key, so
  // each new text mounts a fresh list that starts at its top. The count in the filter window
  // covers all tasks read, whatever the search or the limit leaves on screen.
  return (
    <Page>
      <WOTaskListFilterLabelsComponent
        filters={filters}
        hideAsset
        searchInitialText={searchText}
        searchOnTextChangedEvent={setSearchText}
        accessibilityLabel="Task Filter"
        showAllFilters={() => setIsFiltering(true)}
      />
      <Divider />
      {error && !tasks ? (
        <ReadFailure again={again} />
      ) : (
        <SectionListBase
          key={searchText}
          {...testProps('Task List')}
          sections={sections}
          keyExtractor={({ taskID }) => taskID!}
          stickySectionHeadersEnabled
          renderSectionHeader={({ section: { title, data } }) => (
            <TaskSectionHeader
              title={title}
              onComplete={allowsBulk ? () => completeSection(data) : undefined}
            />
          )}
          renderItem={({ item }) => renderTask(item)}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={tasks ? ListEmptyComponent : ListActivityIndicator}
          keyboardDismissMode="on-drag"
        />
      )}
      {isFiltering ? (
        <RenderModalView onBackPressed={closeFilters}>
          <TaskListFilters
            filters={filters}
            taskCount={tasks?.length ?? 0}
            hideAsset
            hideDueFilter={false}
            showCompletedToggle
            onFilterUpdated={change}
            onResetFilterPressed={reset}
            onModalCancel={closeFilters}
          />
        </RenderModalView>
      ) : null}
      {rowWindows}
    </Page>
  );
}
