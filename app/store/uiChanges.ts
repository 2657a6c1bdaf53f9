import {
  MOVE_TO_OPEN_JOBS,
  UPDATE_APP_DATA_BACKUP_BUTTON,
  UPDATE_FLOATING_BUTTON,
} from '@/app/constants/actionTypes';

/** Holds one flag at a time: the next action of any kind takes it away, so a press is acted on once. */
export interface UIChanges {
  /** A job's line items are being chosen for a new service ticket. */
  isFloatingButtonActive?: boolean;
  /** When the shortcut to the open jobs was pressed, in seconds, so that a second press is a change too. */
  isMoveToOpenJobs?: number;
  /** A backup of the app's data runs. */
  isAppDataBackupButtonActive?: boolean;
}

export type UIChangesAction =
  | { type: typeof UPDATE_FLOATING_BUTTON; payload: boolean }
  | { type: typeof MOVE_TO_OPEN_JOBS; payload: number }
  | { type: typeof UPDATE_APP_DATA_BACKUP_BUTTON; payload: boolean };

export function updateFloatingButtonActionCreator(isActive: boolean): UIChangesAction {
  return { type: UPDATE_FLOATING_BUTTON, payload: isActive };
}

/** Asks the jobs tab for its list of open jobs. */
export function moveToOpenJobsScreen(seconds = Date.now() / 1000): UIChangesAction {
  return { type: MOVE_TO_OPEN_JOBS, payload: seconds };
}

export function updateAppDataBackupButtonActionCreator(isRunning: boolean): UIChangesAction {
  return { type: UPDATE_APP_DATA_BACKUP_BUTTON, payload: isRunning };
}

export function uiChanges(state: UIChanges = {}, action: UIChangesAction): UIChanges {
  switch (action.type) {
    case UPDATE_FLOATING_BUTTON:
      return { isFloatingButtonActive: action.payload };
    case MOVE_TO_OPEN_JOBS:
      return { isMoveToOpenJobs: action.payload };
    case UPDATE_APP_DATA_BACKUP_BUTTON:
      return { isAppDataBackupButtonActive: action.payload };
    default:
      return state;
  }
}
