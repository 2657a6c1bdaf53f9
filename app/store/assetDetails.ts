/*
 * Keeps a single setting for the asset screens, which starts at DAYS_IN_MONTH and takes whatever
 * number updateDuration is given.
 */
import { DAYS_IN_MONTH } from '@/app/constants/limits';

const UPDATE_DURATION = 'update_duration';

export interface AssetDetails {
  /** How far back the inspection history of an asset goes, in days. */
  duration: number;
}

export interface AssetDetailsAction {
  type: typeof UPDATE_DURATION;
  payload: { duration: number };
}

const INITIAL_STATE: AssetDetails = { duration: DAYS_IN_MONTH };

export function updateDuration(duration: number): AssetDetailsAction {
  return { type: UPDATE_DURATION, payload: { duration } };
}

/**
 * Other actions get the same state object back, so its readers see no change.
 */
export function assetDetails(state: AssetDetails = INITIAL_STATE, action: AssetDetailsAction): AssetDetails {
  return action.type === UPDATE_DURATION ? { ...state, duration: action.payload.duration } : state;
}
