import { AssetWOListFilterActionTypes as types } from '@/app/constants/actionTypes';
import type { AssetWorkOrderFilters, AssetWorkOrderFiltersAction } from './assetWorkOrderFiltersReducer';

/** Change the filters of the lists on an asset's screens. */
export const AssetWOFilterActions = {
  /** Lays these fields over the others. */
  setWOFiltersSavedState: (payload: Partial<AssetWorkOrderFilters>): AssetWorkOrderFiltersAction => ({
    type: types.UPDATE_TO_SAVED_WO_FILTERS,
    payload,
  }),
  setWOFiltersInitialState: (): AssetWorkOrderFiltersAction => ({ type: types.UPDATE_TO_INITIAL_WO_FILTERS }),
};
