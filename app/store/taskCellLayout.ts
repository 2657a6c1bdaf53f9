import { SET_TASK_CELL_LAYOUT } from '@/app/constants/actionTypes';
import type { AppThunk } from './rootReducer';

/** One element of a line: what it names stands in `TaskLayoutType`. */
export interface TaskLayoutCell {
  row: number | null;
  rowOrder: number | null;
  key: string | null;
}

/** The lines of a task's cell in lists. Empty until it has been read. */
export interface TaskCellLayout {
  title?: TaskLayoutCell[];
  description1?: TaskLayoutCell[];
  description2?: TaskLayoutCell[];
  description3?: TaskLayoutCell[];
}

export interface TaskCellLayoutAction {
  type: typeof SET_TASK_CELL_LAYOUT;
  payload?: TaskCellLayout | null;
}

export function setTaskCellLayout(layout: TaskCellLayout): AppThunk {
  return (dispatch) => {
    dispatch({ type: SET_TASK_CELL_LAYOUT, payload: layout });
  };
}

export function taskCellLayout(state: TaskCellLayout = {}, action: TaskCellLayoutAction): TaskCellLayout {
  return action.type === SET_TASK_CELL_LAYOUT ? (action.payload ?? state) : state;
}
