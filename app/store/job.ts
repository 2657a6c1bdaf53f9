/*
 * Holds one draft of a job: creating puts in a whole draft, updating exchanges the `job` row
 * nested in it, and other actions leave the state as it is.
 */
import type { Row } from './Row';

export const CREATE_JOB = 'create_korvane_job';
export const UPDATE_JOB = 'update_korvane_job';

export type JobDraft = Row & { job?: Row };

export type JobAction =
  | { type: typeof CREATE_JOB; payload: { initialJob: JobDraft } }
  | { type: typeof UPDATE_JOB; payload: { job: Row } };

/** @spare */
export function createJob(initialJob: JobDraft): JobAction {
  return { type: CREATE_JOB, payload: { initialJob } };
}

/** @spare */
export function updateJob(job: Row): JobAction {
  return { type: UPDATE_JOB, payload: { job } };
}

export function job(state: JobDraft = {}, action: JobAction): JobDraft {
  switch (action.type) {
    case CREATE_JOB:
      return action.payload.initialJob;
    // The draft's own columns stay; the nested row is replaced whole, not merged.
    case UPDATE_JOB:
      return { ...state, job: action.payload.job };
    default:
      return state;
  }
}
