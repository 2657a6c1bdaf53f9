/*
 * Holds the task completion being filled in: creating replaces it whole, and updates then file one
 * component's row at a time.
 */
import { CREATE_TASK_COMPLETION, UPDATE_TASK_COMPLETION } from '@/app/constants/actionTypes';
import type { Row } from './Row';

export type TaskCompletion = Row & { components?: Record<string, Row> };

export type TaskCompletionAction =
  | { type: typeof CREATE_TASK_COMPLETION; payload?: TaskCompletion | null }
  | { type: typeof UPDATE_TASK_COMPLETION; payload: Row & { componentID: string } };

export function taskCompletion(state: TaskCompletion = {}, action: TaskCompletionAction): TaskCompletion {
  switch (action.type) {
    case CREATE_TASK_COMPLETION:
      return action.payload ?? state;
    case UPDATE_TASK_COMPLETION:
      // Filed under `componentID`, so a second update for a component replaces its row and leaves
      // the others. Spreading undefined is harmless, so `components` needn't exist yet.
      return { ...state, components: { ...state.components, [action.payload.componentID]: action.payload } };
    default:
      return state;
  }
}
