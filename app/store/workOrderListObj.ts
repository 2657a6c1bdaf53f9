/*
 * Keeps the one work order that was handed back last, replacing it whole with each new one.
 */
import { WOListFilterActionTypes } from '@/app/constants/actionTypes';
import type { Row } from './Row';

export interface WorkOrderSelection {
  /** The work order that a screen opened from a list handed back last. */
  selectedWorkOrder: Row;
}

export interface WorkOrderSelectionAction {
  type: typeof WOListFilterActionTypes.UPDATE_SELECTED_WORKORDER;
  payload: Row;
}

/**
 * An empty row, not null, stands for no selection, so fields can be read before the first action.
 */
const initialState: WorkOrderSelection = { selectedWorkOrder: {} };

export function workOrderListObj(
  state: WorkOrderSelection = initialState,
  action: WorkOrderSelectionAction,
): WorkOrderSelection {
  return action.type === WOListFilterActionTypes.UPDATE_SELECTED_WORKORDER
    ? { ...state, selectedWorkOrder: action.payload }
    : state;
}
