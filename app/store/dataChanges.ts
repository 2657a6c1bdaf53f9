/*
 * Keeps a notice of the latest change in one slice of the store. The creators wrap rows or a sync
 * date in an action, and the reducer turns it into a state with a single key, so the key that is
 * present tells which kind of change came last. Nothing is queued: a notice stays until the next
 * one takes its place.
 */
import {
  ADD_ASSIGNMENT,
  ADD_ASSIGNMENT_PART,
  ADD_COMMENT,
  DATA_RESYNC,
  TIMERS_DATA_CHANGE,
} from '@/app/constants/actionTypes';
import type { Row } from './Row';

/** What just changed: one notice at a time. No screen reads it, see `rootReducer`. */
export interface DataChanges {
  timers?: Row | Row[];
  comment?: Row;
  parts?: Row | Row[];
  assignments?: Row | Row[];
  syncDate?: unknown;
}

export type DataChangesAction =
  | { type: typeof TIMERS_DATA_CHANGE; payload: DataChanges['timers'] }
  | { type: typeof ADD_COMMENT; payload: DataChanges['comment'] }
  | { type: typeof ADD_ASSIGNMENT_PART; payload: DataChanges['parts'] }
  | { type: typeof ADD_ASSIGNMENT; payload: DataChanges['assignments'] }
  | { type: typeof DATA_RESYNC; payload: DataChanges['syncDate'] };

export function addAssignment(assignments: DataChanges['assignments']): DataChangesAction {
  return { type: ADD_ASSIGNMENT, payload: assignments };
}

export function addAssignmentParts(parts: DataChanges['parts']): DataChangesAction {
  return { type: ADD_ASSIGNMENT_PART, payload: parts };
}

/** @spare */
export function addComment(comment: DataChanges['comment']): DataChangesAction {
  return { type: ADD_COMMENT, payload: comment };
}

/** The device's data were downloaded anew. */
export function dataResync(syncDate: unknown): DataChangesAction {
  return { type: DATA_RESYNC, payload: syncDate };
}

/**
 * No case spreads the old state, which is what drops the earlier notice: after `{ parts: row }` an
 * `ADD_COMMENT` leaves `{ comment: row }`. Other actions hand back the same object, so a
 * comparison by reference finds no change.
 */
export function dataChanges(state: DataChanges = {}, action: DataChangesAction): DataChanges {
  switch (action.type) {
    case TIMERS_DATA_CHANGE:
      return { timers: action.payload };
    case ADD_COMMENT:
      return { comment: action.payload };
    case ADD_ASSIGNMENT_PART:
      return { parts: action.payload };
    case ADD_ASSIGNMENT:
      return { assignments: action.payload };
    case DATA_RESYNC:
      return { syncDate: action.payload };
    default:
      return state;
  }
}
