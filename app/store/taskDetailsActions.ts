/*
 * Builds the actions for the open task's slice, whose reducer is in `taskDetailsReducer`. Each
 * creator passes its argument on untouched, and nothing changes until the result is dispatched.
 * The annotated return type ties the action type to the payload it belongs with.
 */
import {
  SET_TASK_DETAILS_INITIAL_STATE,
  UPDATE_TASK_DETAILS,
  UPDATE_TASK_DETAILS_ACTUAL_DURATION,
  UPDATE_TASK_DETAILS_ASSET_IMAGE,
  UPDATE_TASK_DETAILS_BOARD_ID,
  UPDATE_TASK_DETAILS_DRI,
  UPDATE_TASK_DETAILS_FILES,
} from '@/app/constants/actionTypes';
import type { Row } from './Row';
import type { OpenTask, TaskDetailsAction } from './taskDetailsReducer';

/** @spare */
export const setTaskDetailsBoardID = (payload: string): TaskDetailsAction => ({
  type: UPDATE_TASK_DETAILS_BOARD_ID,
  payload,
});

/** @spare */
export const setTaskDetails = (payload: Row): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS, payload });

/** @spare */
export const setTaskDetailsDri = (payload: Row[]): TaskDetailsAction => ({
  type: UPDATE_TASK_DETAILS_DRI,
  payload,
});

/** @spare */
export const setTaskDetailsFiles = (payload: Row[]): TaskDetailsAction => ({
  type: UPDATE_TASK_DETAILS_FILES,
  payload,
});

/** In minutes. @spare */
export const setTaskDetailsActualDuration = (payload: number): TaskDetailsAction => ({
  type: UPDATE_TASK_DETAILS_ACTUAL_DURATION,
  payload,
});

/**
 * Null is stored as the image id like any other value. The task's other details stay, and they
 * needn't have been read before.
 */
export const setTaskDetailsAssetImage = (payload: string | null): TaskDetailsAction => ({
  type: UPDATE_TASK_DETAILS_ASSET_IMAGE,
  payload,
});

/** @spare */
export const setTaskDetailsInitailState = (payload: OpenTask): TaskDetailsAction => ({
  type: SET_TASK_DETAILS_INITIAL_STATE,
  payload,
});
