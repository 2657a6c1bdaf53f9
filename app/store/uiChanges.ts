import { UPDATE_APP_DATA_BACKUP_BUTTON, UPDATE_FLOATING_BUTTON } from '@/app/constants/actionTypes';

/** Holds one flag at a time: the next action of any kind takes it away, so a press is acted on once. */
export interface UIChanges {
  /** A job's line items are being chosen for a new service ticket. */
  isFloatingButtonActive?: boolean;
  /** A backup of the app's data runs. */
  isAppDataBackupButtonActive?: boolean;
}

export type UIChangesAction =
  | { type: typeof UPDATE_FLOATING_BUTTON; payload: boolean }
  | { type: typeof UPDATE_APP_DATA_BACKUP_BUTTON; payload: boolean };

export function updateFloatingButtonActionCreator(isActive: boolean): UIChangesAction {
  return { type: UPDATE_FLOATING_BUTTON, payload: isActive };
}

export function updateAppDataBackupButtonActionCreator(isRunning: boolean): UIChangesAction {
  return { type: UPDATE_APP_DATA_BACKUP_BUTTON, payload: isRunning };
}

export function uiChanges(state: UIChanges = {}, action: UIChangesAction): UIChanges {
  switch (action.type) {
    case UPDATE_FLOATING_BUTTON:
      return { isFloatingButtonActive: action.payload };
    case UPDATE_APP_DATA_BACKUP_BUTTON:
      return { isAppDataBackupButtonActive: action.payload };
    default:
      return state;
  }
}
