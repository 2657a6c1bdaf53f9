/*
 * Keeps the state of the sharing dialog: whether it shows, for which job, and which forms,
 * employees and roles are picked. The creators wrap their argument into an action, and the reducer
 * answers with a new object in which the named part is replaced. Nothing is merged in depth, so a
 * caller passes complete values.
 */
import type { PickedItem, Row } from './Row';

export const UPDATE_SHARE = 'update_share_object';
export const CREATE_JOBS_LIST = 'create_jobs_to_share_list';
export const UPDATE_JOBS_LIST = 'update_jobs_to_share_list';
export const UPDATE_JOB_ID = 'update_job_id';

/** By `formSubmissionID`. */
export type FormsToShare = Record<string, [submission: Row, readOnly: boolean]>;

/** The dialog that shares a job's forms inside the company. */
export interface ShareStatus {
  showShareModal: boolean;
  jobID: string;
  formsToShare: FormsToShare;
  selectedEmployees: PickedItem[];
  selectedEmployeeRoles: PickedItem[];
}

export type ShareStatusAction =
  | { type: typeof UPDATE_SHARE; payload: { shareObj: ShareStatus } }
  | { type: typeof CREATE_JOBS_LIST; payload: { formsToShare: FormsToShare } }
  | { type: typeof UPDATE_JOBS_LIST; payload: { formToShare: FormsToShare } }
  | { type: typeof UPDATE_JOB_ID; payload: string };

/**
 * Serves as the state until the first action that changes the slice, and whenever the reducer is
 * called with undefined.
 */
const INITIAL_SHARE_OBJECT: ShareStatus = {
  showShareModal: false,
  jobID: '',
  formsToShare: {},
  selectedEmployees: [],
  selectedEmployeeRoles: [],
};

/** Takes the place of the whole slice: give it an edited copy. */
export function updateShareObj(shareObj: ShareStatus): ShareStatusAction {
  return { type: UPDATE_SHARE, payload: { shareObj } };
}

/** @spare */
export function createJobsToShare(formsToShare: FormsToShare): ShareStatusAction {
  return { type: CREATE_JOBS_LIST, payload: { formsToShare } };
}

/** @spare */
export function updateJobsToShare(formToShare: FormsToShare): ShareStatusAction {
  return { type: UPDATE_JOBS_LIST, payload: { formToShare } };
}

/** @spare */
export function updateJobIdActionCreator(jobID: string): ShareStatusAction {
  return { type: UPDATE_JOB_ID, payload: jobID };
}

export function shareStatus(
  state: ShareStatus = INITIAL_SHARE_OBJECT,
  action: ShareStatusAction,
): ShareStatus {
  switch (action.type) {
    case UPDATE_SHARE:
      // The copy gives the slice a new identity even if the caller passes the held object again.
      // It is shallow: the map and the lists inside are still the caller's own.
      return { ...action.payload.shareObj };
    case CREATE_JOBS_LIST:
      return { ...state, formsToShare: action.payload.formsToShare };
    case UPDATE_JOBS_LIST:
      // Replaces the map: a form that isn't in the payload is no longer held.
      return { ...state, formsToShare: action.payload.formToShare };
    case UPDATE_JOB_ID:
      return { ...state, jobID: action.payload };
    default:
      return state;
  }
}
