/*
 * Holds the task that is open, for screens other than its own. Most actions replace one field of
 * the slice, two reach into `taskDetails` to change a single value, and one swaps the entire
 * slice. Each change copies the objects along its path, so the previous state is never altered.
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

/** The open task, as far as other screens need it. */
export interface OpenTask {
  /**
   * Changes only along with the whole slice, through `SET_TASK_DETAILS_INITIAL_STATE`; no action
   * sets it alone.
   */
  taskID: string;
  boardID: string;
  taskDetails: Row;
  /** Directly responsible individuals. */
  dri: Row[];
  taskFiles: Row[];
}

export type TaskDetailsAction =
  | { type: typeof UPDATE_TASK_DETAILS_BOARD_ID; payload: string }
  | { type: typeof UPDATE_TASK_DETAILS; payload: Row }
  | { type: typeof UPDATE_TASK_DETAILS_ASSET_IMAGE; payload: string | null }
  | { type: typeof UPDATE_TASK_DETAILS_DRI; payload: Row[] }
  | { type: typeof UPDATE_TASK_DETAILS_FILES; payload: Row[] }
  /** In minutes. */
  | { type: typeof UPDATE_TASK_DETAILS_ACTUAL_DURATION; payload: number }
  | { type: typeof SET_TASK_DETAILS_INITIAL_STATE; payload: OpenTask };

const initialState: OpenTask = { taskID: '', boardID: '', taskDetails: {}, dri: [], taskFiles: [] };

export function taskDetailsReducer(state: OpenTask = initialState, action: TaskDetailsAction): OpenTask {
  switch (action.type) {
    case UPDATE_TASK_DETAILS_BOARD_ID:
      return { ...state, boardID: action.payload };
    case UPDATE_TASK_DETAILS:
      // Replaces the details whole, so an image id or duration set earlier is lost unless the new
      // row has it.
      return { ...state, taskDetails: action.payload };
    case UPDATE_TASK_DETAILS_ASSET_IMAGE: {
      // Works without an asset as well, since spreading undefined yields no fields.
      const asset = { ...state.taskDetails.asset, assetImageID: action.payload };
      return { ...state, taskDetails: { ...state.taskDetails, asset } };
    }
    case UPDATE_TASK_DETAILS_DRI:
      return { ...state, dri: action.payload };
    case UPDATE_TASK_DETAILS_FILES:
      return { ...state, taskFiles: action.payload };
    case UPDATE_TASK_DETAILS_ACTUAL_DURATION:
      return { ...state, taskDetails: { ...state.taskDetails, actualTaskDurationMinutes: action.payload } };
    case SET_TASK_DETAILS_INITIAL_STATE:
      return action.payload;
    default:
      return state;
  }
}
