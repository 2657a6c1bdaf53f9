/*
 * Holds the regions and stock rooms picked to narrow down part locations, together with the
 * actions that change them. Each setter replaces one list whole, and the reset clears both at
 * once. The reducer doesn't relate the two lists.
 */
import { PartLocationFilterActionTypes } from '@/app/constants/actionTypes';
import type { PickedItem } from './Row';

export interface PartLocationFilter {
  region: PickedItem[];
  stockRoom: PickedItem[];
}

export type PartLocationFilterAction =
  | { type: typeof PartLocationFilterActionTypes.UPDATE_PART_LOCATION_REGION_FILTER; payload: PickedItem[] }
  | {
      type: typeof PartLocationFilterActionTypes.UPDATE_PART_LOCATION_STOCK_ROOM_FILTER;
      payload: PickedItem[];
    }
  | { type: typeof PartLocationFilterActionTypes.RESET_PART_LOCATION_FILTER };

/**
 * Groups the action creators under one name. They only build actions; nothing changes until the
 * result is dispatched.
 */
export const PLFilterActions = {
  setPartLocationRegionFilter: (regions: PickedItem[]): PartLocationFilterAction => ({
    type: PartLocationFilterActionTypes.UPDATE_PART_LOCATION_REGION_FILTER,
    payload: regions,
  }),
  setPartLocationStockRoomFilter: (stockRooms: PickedItem[]): PartLocationFilterAction => ({
    type: PartLocationFilterActionTypes.UPDATE_PART_LOCATION_STOCK_ROOM_FILTER,
    payload: stockRooms,
  }),
  resetPartLocationFilter: (): PartLocationFilterAction => ({
    type: PartLocationFilterActionTypes.RESET_PART_LOCATION_FILTER,
  }),
};

/**
 * An empty list means that nothing was picked. The reset hands out this very object, so resetting
 * an untouched filter causes no change of reference.
 */
const initialState: PartLocationFilter = { region: [], stockRoom: [] };

export function partLocationFilterReducer(
  state: PartLocationFilter = initialState,
  action: PartLocationFilterAction,
): PartLocationFilter {
  switch (action.type) {
    // The stock rooms picked earlier stay, also when the new regions differ.
    case PartLocationFilterActionTypes.UPDATE_PART_LOCATION_REGION_FILTER:
      return { ...state, region: action.payload };
    case PartLocationFilterActionTypes.UPDATE_PART_LOCATION_STOCK_ROOM_FILTER:
      return { ...state, stockRoom: action.payload };
    case PartLocationFilterActionTypes.RESET_PART_LOCATION_FILTER:
      return initialState;
    default:
      return state;
  }
}
