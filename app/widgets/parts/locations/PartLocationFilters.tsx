/*
 * Shows the region and stockroom filters for places and writes each choice to two destinations.
 * The store gets it first, and whatever selects that state follows at once; the user's storage
 * gets it as JSON under a key of its own. The reset goes to the store alone, so what was stored
 * stays there. The number of results comes from the opener, which does the reading.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { attempt } from '@/app/kit/hooks/useAction';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { type PartLocationFilterAction, PLFilterActions } from '@/app/store/partLocationFilterReducer';
import type { PickedItem } from '@/app/store/Row';
import { textsOf, translator } from '@/app/strings/translator';
import { CountedFilter } from '@/app/widgets/filters/CountedFilter';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { tables } from '@/KorvaneLib/Database/registry';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

interface PartLocationFiltersProps {
  /** How many regions the picker shows. */
  count: number;
  onModalCancel: () => void;
}

/**
 * Bound to one area of texts; the closing button takes its label from the global ones instead.
 */
const text = textsOf('scenes.tools.partfilters');

/** Narrows every picker of places in the app. A choice is kept for the user; a reset lasts until the next start. */
export function PartLocationFilters({ count, onModalCancel }: PartLocationFiltersProps) {
  const dispatch = useAppDispatch();
  // Shared through the store and not held here, so the choices outlive this window.
  const { region, stockRoom } = useAppSelector((state) => state.partLocationFilterReducer);
  // Called once per filter with its storage key and its action, it returns the handler that later
  // gets the picked items. Key and action must belong to the same filter, or a choice would be
  // stored as that of the other.
  const filterChanged =
    (key: string, action: (chosen: PickedItem[]) => PartLocationFilterAction) => (chosen: PickedItem[]) => {
      dispatch(action(chosen));
      // Not awaited, so the filter applies without waiting for the storage. The whole list of
      // picked items is written each time, replacing the earlier one under that key.
      void attempt('PartLocationFilters.keep', () => StorageManager.setUserItem(key, JSON.stringify(chosen)));
    };

  return (
    <FilterView
      texts={{
        title: text('filters'),
        close: translator('global.done'),
        reset: text('reset'),
        result: text('result', { count }),
      }}
      onModalClosedEvent={onModalCancel}
      resetFiltersEvent={() => dispatch(PLFilterActions.resetPartLocationFilter())}
    >
      <CardNarrow>
        <CountedFilter
          title={text('region')}
          entityType={tables.Region}
          isMultiSelect
          chosen={region}
          onChosen={filterChanged(
            AsyncStorageKeys.PL_REGION_FILTER,
            PLFilterActions.setPartLocationRegionFilter,
          )}
        />
        <Divider />
        <CountedFilter
          title={text('location')}
          entityType={tables.StockroomTable}
          isMultiSelect
          chosen={stockRoom}
          onChosen={filterChanged(
            AsyncStorageKeys.PL_STOCK_ROOM_FILTER,
            PLFilterActions.setPartLocationStockRoomFilter,
          )}
        />
      </CardNarrow>
    </FilterView>
  );
}
