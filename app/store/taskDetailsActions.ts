import type { Row } from './Row';

export const setTaskDetailsBoardID = (payload: string): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS_BOARD_ID, payload });

export const setTaskDetails = (payload: Row): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS, payload });

export const setTaskDetailsDri = (payload: Row[]): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS_DRI, payload });

export const setTaskDetailsFiles = (payload: Row[]): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS_FILES, payload });

/** In minutes. */
export const setTaskDetailsActualDuration = (payload: number): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS_ACTUAL_DURATION, payload });

export const setTaskDetailsAssetImage = (payload: string | null): TaskDetailsAction => ({ type: UPDATE_TASK_DETAILS_ASSET_IMAGE, payload });

export const setTaskDetailsInitailState = (payload: OpenTask): TaskDetailsAction => ({ type: SET_TASK_DETAILS_INITIAL_STATE, payload });
