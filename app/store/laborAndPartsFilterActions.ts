/*
 * Builds the plain actions that change the filters of the labor and parts tabs. Each function only
 * wraps its argument, unchecked and uncopied, and `laborAndPartsFilterReducer` decides what
 * becomes of it. List payloads replace the earlier selection, so callers pass the full list and
 * not just the newly picked item.
 */
import {
  UPDATE_LABOR_FILTER_RESULT_COUNT,
  UPDATE_LI_LABOR_ASSETS_FILTER,
  UPDATE_LI_LABOR_ASSIGNEE_FILTER,
  UPDATE_LI_LABOR_HIDE_COMPLETE_FILTER,
  UPDATE_LI_PART_ASSETS_FILTER,
  UPDATE_LI_PART_ASSIGNEE_FILTER,
  UPDATE_LI_PART_HIDE_COMPLETE_FILTER,
  UPDATE_LI_TIME_FRAME_FILTER,
  UPDATE_PART_FILTER_RESULT_COUNT,
  UPDATE_TO_INITIAL_LABOR_FILTERS,
  UPDATE_TO_INITIAL_PARTS_FILTERS,
} from '@/app/constants/actionTypes';
import type { LaborAndPartsFilterAction as Action, TimeFrame } from './laborAndPartsFilterReducer';
import type { PickedItem } from './Row';

export const setLITimeFrameFilter = (timeFrame: TimeFrame): Action => ({
  type: UPDATE_LI_TIME_FRAME_FILTER,
  payload: timeFrame,
});

/**
 * True hides completed rows, whatever the `Show` in the name suggests: the flag is stored
 * unchanged as `laborHideCompleted`.
 */
export const setLILaborShowCompleteFilter = (hidesCompleted: boolean): Action => ({
  type: UPDATE_LI_LABOR_HIDE_COMPLETE_FILTER,
  payload: hidesCompleted,
});

export const setLILaborAssetsFilter = (assets: PickedItem[]): Action => ({
  type: UPDATE_LI_LABOR_ASSETS_FILTER,
  payload: assets,
});

export const setLILaborAssigneeFilter = (assignees: PickedItem[]): Action => ({
  type: UPDATE_LI_LABOR_ASSIGNEE_FILTER,
  payload: assignees,
});

export const setLaborFilterResultCount = (count: number): Action => ({
  type: UPDATE_LABOR_FILTER_RESULT_COUNT,
  payload: count,
});

/**
 * Resets the time frame and the labor count too, as both belong to the labor half of the state.
 */
export const setLaborFiltersInitialState = (): Action => ({ type: UPDATE_TO_INITIAL_LABOR_FILTERS });

export const setLIPartsShowCompleteFilter = (hidesCompleted: boolean): Action => ({
  type: UPDATE_LI_PART_HIDE_COMPLETE_FILTER,
  payload: hidesCompleted,
});

export const setLIPartsAssetsFilter = (assets: PickedItem[]): Action => ({
  type: UPDATE_LI_PART_ASSETS_FILTER,
  payload: assets,
});

export const setLIPartsAssigneeFilter = (assignees: PickedItem[]): Action => ({
  type: UPDATE_LI_PART_ASSIGNEE_FILTER,
  payload: assignees,
});

export const setPartsFilterResultCount = (count: number): Action => ({
  type: UPDATE_PART_FILTER_RESULT_COUNT,
  payload: count,
});

/**
 * Leaves the time frame alone, which is stored with the labor filter.
 */
export const setPartsFiltersInitialState = (): Action => ({ type: UPDATE_TO_INITIAL_PARTS_FILTERS });
