/*
 * Lists the work orders of one asset, with search, filters, marking and a menu on long press. The
 * hook ties the asset's filters to a read that follows them; its result comes into the screen as
 * the list prop, and the marks come from the caller as well. The screen keeps the search text and
 * lets useWorkOrderWindows supply the menu and the filter window. Opening and completing are left
 * to the caller.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { foundOrFirstRows } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import { testProps } from '@/app/kit/tokens/testProps';
import { WOTaskListFilterLabelsComponent } from '@/app/maintenance/filters/WOTaskListFilterLabelsComponent';
import { useWorkOrderWindows } from '@/app/maintenance/useWorkOrderWindows';
import { workOrderNumber, WorkOrdersListCell } from '@/app/maintenance/WorkOrdersListCell';
import { countedFromToday } from '@/app/store/dateWindows';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetWorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/assetWorkOrdersQuery';
import { trackEvent } from '@/platform/analytics';
import { useAssetFilters } from './useAssetFilters';

export function useAssetWorkOrders(assetID: string) {
  const { filters, change, reset } = useAssetFilters();
  // Reads again when the asset, the filters, the day or one of the named tables changes. The day
  // matters because the filters are counted from it. A table that the query comes to depend on has
  // to be named here too, or its changes would leave old rows on screen.
  const reading = useRead(
    () => tables.WorkOrders.getWorkOrdersByAsset(assetID, countedFromToday(filters)),
    [assetID, filters, useToday(), useChanges('WorkOrders', 'Tasks', 'Asset', 'Boards', 'TaskTags')],
  );
  return { ...reading, filters, change, reset };
}

interface AssetWorkOrderListScreenProps {
  list: ReturnType<typeof useAssetWorkOrders>;
  /** The ids of the marked work orders; null as long as nothing is being selected. */
  selected: ReadonlySet<string> | null;
  /** Begins the selection too. */
  onToggle: (workOrder: AssetWorkOrderRow) => void;
  /**
   * Called on a press while nothing is being selected; during a selection the same press goes to
   * onToggle.
   */
  onOpen: (workOrder: AssetWorkOrderRow) => void;
  onComplete: (workOrderID: string) => void;
}

/** The open work orders that are on an asset, or have a task on it. */
export function AssetWorkOrderListScreen({
  list: { value: workOrders, error, again, filters, change, reset },
  selected,
  onToggle,
  onOpen,
  onComplete,
}: AssetWorkOrderListScreenProps) {
  const [searchText, setSearchText] = useState('');
  // Has no value until something has been read, rather than an empty list. The search looks at the
  // name and at the number of each work order.
  const shown =
    workOrders && foundOrFirstRows(workOrders, searchText, (row) => [row.name, workOrderNumber(row)]);
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.ASSET_WORK_ORDERS_VIEWED), []));

  // Rows can come from boards of different frequencies, so the filter window is given the
  // frequency by days, for which dueFields picks a window of dates and no threshold. The chips get
  // no frequency, which leads to the same choice, while each cell uses that of its own row. The
  // count is of all work orders read, not of those the search leaves.
  const { hold, showFilters, windows } = useWorkOrderWindows<AssetWorkOrderRow>({
    onSelect: onToggle,
    onComplete({ workOrderID }) {
      trackEvent(TrackEvent.ASSET_WORK_ORDERS_LONGPRESS_MENU_COMPLETE_PRESSED);
      onComplete(workOrderID);
    },
    filters: {
      workOrderFilters: filters,
      frequencyID: FrequencyIDs.FrequencyDays,
      hideAsset: true,
      showCompletedToggle: true,
      count: workOrders?.length ?? 0,
      filterChanged: change,
      onReset: reset,
    },
  });
  // An error is handed on only while there are no rows, so a failed repeat of the read leaves the
  // earlier ones in place. The marks go in as extraData because marking changes no row, and the
  // list would otherwise have no reason to draw again. A long press passes null to hold during a
  // selection and on a completed work order, so neither offers its row to the menu.
  return (
    <Page>
      <WOTaskListFilterLabelsComponent
        filters={filters}
        hideAsset
        searchInitialText={searchText}
        searchPlaceholder={translator('components.searchbar.search')}
        searchOnTextChangedEvent={setSearchText}
        accessibilityLabel="Workorder Filter"
        showAllFilters={showFilters}
      />
      <Divider />
      <SearchResultList
        searchText={searchText}
        error={workOrders ? undefined : error}
        again={again}
        {...testProps('Workorder List')}
        data={shown}
        extraData={selected}
        keyExtractor={({ workOrderID }) => workOrderID}
        renderItem={({ item }) => (
          <WorkOrdersListCell
            item={item}
            frequencyID={item.frequencyID}
            showCheckBox={selected !== null}
            isItemSelected={selected?.has(item.workOrderID)}
            onPress={selected ? onToggle : preventDoubleTap(onOpen)}
            onLongPress={() => hold(selected || item.completed ? null : item)}
          />
        )}
      />
      {windows}
    </Page>
  );
}
