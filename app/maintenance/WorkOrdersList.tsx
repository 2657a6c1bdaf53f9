/*
 * Lists the work orders of a board or a job and lets a person open, mark and complete them. The
 * page is read again when the filters, the search text, the day or one of the listed tables
 * changes. Holding a row leads to the windows from which selecting starts; from then on a tap
 * toggles a mark, and the header shows cancel and complete in place of the arrow. Completing one
 * work order and completing the marked ones run through the same action, which checks the board
 * before it hands the ids on.
 */
import { WORK_ORDER_LIST_TABLES } from '@/KorvaneLib/Database/tables/maintenance/workOrderListQuery';
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useLayoutEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { ReliabilityRoute, TaskRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { Page } from '@/app/kit/layouts/boxes';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import { useMarks } from '@/app/kit/lists/useMarks';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { testProps } from '@/app/kit/tokens/testProps';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { countedFromToday } from '@/app/store/dateWindows';
import type { WorkOrderFilters as Filters } from '@/app/store/workOrderFiltersReducer';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { getBoardCompleteStatusColumnID } from '@/app/widgets/tasks/taskOperations';
import { arrayDiff } from '@/KorvaneLib/Database/lists';
import { tables } from '@/KorvaneLib/Database/registry';
import type { WorkOrderListRow } from '@/KorvaneLib/Database/tables/maintenance/workOrderListQuery';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { trackEvent } from '@/platform/analytics';
import { useListFilters } from './filters/useListFilters';
import { WOTaskListFilterLabelsComponent } from './filters/WOTaskListFilterLabelsComponent';
import { useGatheredCompletion } from './useGatheredCompletion';
import { useWorkOrderWindows } from './useWorkOrderWindows';
import type { WOListKind } from './workOrderCounts';
import { WorkOrdersListCell } from './WorkOrdersListCell';

interface WorkOrdersListParams {
  boardID?: string | null;
  /** Of the board: what "due" means there. */
  frequencyID?: string | null;
  /** Lists the job's work orders too. */
  jobID?: string | null;
  /**
   * Doesn't narrow this list: it is only handed on to the task list when a work order is opened.
   */
  filterType?: WOListKind;
  /** The list then has filters of its own. */
  initialWorkOrderFilters?: Filters;
}

/**
 * Merges this route into the global map of route params, which is also what the test types its
 * params by.
 */
declare global {
  interface RouteParams {
    [ReliabilityRoute.WORK_ORDERS]: WorkOrdersListParams;
  }
}

const text = textsOf('scenes.reliability.workorderslist');

/** Of a long list only the first ones are read: whether the marked ones still pass is asked by their ids. */
function useWorkOrderMarks({ boardID, jobID, frequencyID }: WorkOrdersListParams, filters: Filters) {
  // Marked ids that no longer pass. They are kept in state because `useMarks` needs them before
  // the read below, which in turn needs its ids.
  const [gone, setGone] = useState<readonly string[]>([]);
  const marks = useMarks((id) => !gone.includes(id));
  const { ids } = marks;
  // With a and b marked and only b passing, this gives ['a']; when nothing is being selected no
  // query is made. Until the read has a value the default is `gone` itself, so the comparison
  // below finds nothing new.
  const { value = gone } = useRead(async () => {
    if (!ids) return [];
    const owners = { boardID, jobID, frequencyID };
    const passing = await tables.WorkOrders.whichPass(owners, countedFromToday(filters), [...ids]);
    return arrayDiff([...ids], passing);
  }, [ids, boardID, jobID, frequencyID, filters, useToday(), useChanges(...WORK_ORDER_LIST_TABLES)]);
  // Setting state during render makes React render again before it goes on to the children, so
  // they aren't drawn with a stale mark. The comparison is by reference: after the set, `gone` is
  // the very array that was read, and without this check the render would loop.
  if (value !== gone) setGone(value);
  return marks;
}

/** The open work orders of a board or a job that pass the filters. */
export function WorkOrdersList({
  navigation,
  route: { params },
}: ScreenProps<typeof ReliabilityRoute.WORK_ORDERS>) {
  const { boardID, frequencyID, jobID, filterType, initialWorkOrderFilters } = params;
  const { filters, change, reset } = useListFilters(initialWorkOrderFilters);
  const [searchText, setSearchText] = useState('');
  const {
    value: page,
    error,
    again,
  } = useRead(
    () =>
      tables.WorkOrders.getWorkOrderListPage(boardID, jobID, frequencyID, countedFromToday(filters), {
        searchText,
      }),
    [boardID, jobID, frequencyID, filters, useToday(), searchText, useChanges(...WORK_ORDER_LIST_TABLES)],
  );
  // Empty while there is no page. The list below still gets undefined then, which keeps "not read
  // yet" apart from "nothing found".
  const workOrders = page?.workOrders ?? [];
  // Gets the filters but not the search text, so work that is merely searched away keeps its mark.
  const marks = useWorkOrderMarks(params, filters);
  const refreshControl = usePullToRefresh([tables.WorkOrders, tables.Tasks]);

  const { completeAll, completionWindow } = useGatheredCompletion();
  const [completeWorkOrders] = useAction(
    'WorkOrdersList.complete',
    async (workOrderIDs: string[]) => {
      // Selecting ends before the first wait. The ids are an array of their own by now, so
      // dropping the marks doesn't empty it.
      marks.stop();
      // Work on a board can't be completed without a status column that means complete. An empty
      // list skips this check and goes on to `completeAll`, which answers with the 'No Selected
      // Data' alert; a list without a board skips it too.
      if (workOrderIDs.length > 0 && boardID && !(await getBoardCompleteStatusColumnID(boardID))) {
        showAutoDismissAlert(
          translator('utils.alerts.title.invalidboardstatustitle'),
          translator('utils.alerts.messages.invalidboardstatusmsg'),
        );
      } else completeAll(workOrderIDs, []);
    },
    tellReadFailure,
  );

  // The callback must stay the same between renders, or the event would be sent on each render and
  // not once per focus.
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.WORK_ORDER_LIST_VIEWED), []));

  // Null means not selecting; an empty set means selecting with nothing marked, and the header and
  // check boxes stay.
  const selected = marks.ids;
  const isSelecting = selected !== null;
  // While selecting, going back ends the selection first; null leaves the back action alone.
  useBackAction(isSelecting ? marks.stop : null);
  // Has no dependency list on purpose of its closures: the header's handlers hold `selected` and
  // `marks`, and would act on old marks if they weren't set again after each render.
  useLayoutEffect(() => {
    const cancel = translator('global.cancel').toUpperCase();
    const complete = text('complete').toUpperCase();
    navigation.setOptions(
      selected
        ? {
            headerLeft: () => (
              <HeaderRightLink label={cancel} accessibilityLabel={cancel} onPress={() => marks.stop()} />
            ),
            headerRight: () => (
              <HeaderRightLink
                label={complete}
                accessibilityLabel={complete}
                onPress={() => completeWorkOrders([...selected])}
              />
            ),
          }
        : { headerLeft: headerArrow, headerRight: undefined },
    );
  });

  const open = (workOrder: WorkOrderListRow) => {
    const { workOrderID, name } = workOrder;
    // Not awaited, so opening the work order doesn't wait for storage.
    void StorageManager.setUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID, workOrderID);
    navigation.navigate(ReliabilityRoute.TASKS_NAVIGATOR, {
      screen: TaskRoute.TASK_LIST,
      params: { boardID, workOrderID, workOrderName: name, filterType },
    });
  };
  // Only opening is guarded against a double tap, which would navigate twice; quick taps while
  // selecting each have to count.
  const press = selected
    ? ({ workOrderID }: WorkOrderListRow) => marks.toggle(workOrderID)
    : preventDoubleTap(open);
  const { hold, showFilters, windows } = useWorkOrderWindows<WorkOrderListRow>({
    frequencyID,
    // The first toggle is also what starts the selection, as `marks.ids` is null until then.
    onSelect: ({ workOrderID }) => marks.toggle(workOrderID),
    // Goes past the marks but not past the board check, as a list of one.
    onComplete: ({ workOrderID }) => completeWorkOrders([workOrderID]),
    filters: {
      workOrderFilters: filters,
      frequencyID,
      count: page?.count ?? 0,
      filterChanged: change,
      onReset: reset,
    },
  });
  return (
    <Page>
      <WOTaskListFilterLabelsComponent
        filters={filters}
        frequencyID={frequencyID}
        searchInitialText={searchText}
        searchPlaceholder={text('searchplaceholdertext')}
        searchOnTextChangedEvent={setSearchText}
        accessibilityLabel="Workorder Filter"
        showAllFilters={showFilters}
      />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        {...testProps('list')}
        data={page && workOrders}
        extraData={selected}
        keyExtractor={({ workOrderID }) => workOrderID}
        renderItem={({ item }) => (
          <WorkOrdersListCell
            item={item}
            frequencyID={frequencyID}
            showCheckBox={isSelecting}
            isItemSelected={selected?.has(item.workOrderID)}
            onPress={press}
            onLongPress={() => hold(selected || item.completed ? null : item)}
          />
        )}
        ListFooterComponent={
          <ListFooterComponent
            footerText={workOrders.length >= LIST_MAX_LIMIT ? text('first100text') : null}
          />
        }
        refreshControl={refreshControl}
      />
      {windows}
      {completionWindow}
    </Page>
  );
}
