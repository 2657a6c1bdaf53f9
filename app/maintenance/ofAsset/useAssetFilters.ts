/*
 * Reads the asset list filters from the Redux store, and sends each change both to the store and
 * to the user's storage.
 */
import { useStore } from 'react-redux';

import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import type { FilterChanges } from '@/app/maintenance/filters/ShownFilters';
import { AssetWOFilterActions } from '@/app/store/AssetWOFilterActions';
import type { AssetWorkOrderFiltersAction } from '@/app/store/assetWorkOrderFiltersReducer';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import type { RootState } from '@/app/store/rootReducer';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

/** The filters of every asset's lists. They are stored for the person who picks them. */
export function useAssetFilters() {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  // The order matters: `dispatch` has updated the store by the time `getState` runs, so the new
  // filters are written, where the hook's own `filters` would still be those of the last render.
  const apply = (action: AssetWorkOrderFiltersAction) => {
    dispatch(action);
    // Not awaited, so the lists needn't wait for the write.
    void StorageManager.setUserItem(
      AsyncStorageKeys.ASSET_WO_FILTER_STATE,
      JSON.stringify(store.getState().assetWorkOrderFiltersReducer),
    );
  };
  return {
    filters: useAppSelector((state) => state.assetWorkOrderFiltersReducer),
    change: (changes: FilterChanges) => apply(AssetWOFilterActions.setWOFiltersSavedState(changes)),
    reset: () => apply(AssetWOFilterActions.setWOFiltersInitialState()),
  };
}
