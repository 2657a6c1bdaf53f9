/*
 * Stores the line-item filters in two halves, labor and parts, each with a result count beside it.
 * An action changes one field of one half through the `labor` or `parts` helper, or sets a count,
 * or puts one half back to its start. The halves don't affect each other, and what didn't change
 * keeps its object identity, so a reader can compare references to see which half moved.
 */
import {
  UPDATE_LABOR_FILTER_RESULT_COUNT,
  UPDATE_LI_LABOR_ASSETS_FILTER,
  UPDATE_LI_LABOR_ASSIGNEE_FILTER,
  UPDATE_LI_LABOR_HIDE_COMPLETE_FILTER,
  UPDATE_LI_PART_ASSETS_FILTER,
  UPDATE_LI_PART_ASSIGNEE_FILTER,
  UPDATE_LI_PART_HIDE_COMPLETE_FILTER,
  UPDATE_LI_TIME_FRAME_FILTER,
  UPDATE_PART_FILTER_RESULT_COUNT,
  UPDATE_TO_INITIAL_LABOR_FILTERS,
  UPDATE_TO_INITIAL_PARTS_FILTERS,
} from '@/app/constants/actionTypes';
import { TimeFrameFilterValue } from '@/app/constants/filterValues';
import { translator } from '@/app/strings/translator';
import type { PickedItem } from './Row';

export interface TimeFrame {
  /** The translated label of the choice: the queries compare it with translated labels. */
  value: string;
  /** Times in `SERVER_TIME_FORMAT`. "All Time" has neither. */
  start: string | null;
  end: string | null;
  /** Set once a choice was made in the picker. */
  seededID?: string;
}

/**
 * The time frame is kept here only; `PartsFilter` has none of its own.
 */
export interface LaborFilter {
  timeFrame: TimeFrame;
  laborHideCompleted: boolean;
  laborAssets: PickedItem[];
  laborAssignees: PickedItem[];
}

export interface PartsFilter {
  partsHideCompleted: boolean;
  partsAssets: PickedItem[];
  partsAssignees: PickedItem[];
}

/** The filters of a job's line items, the same for every job, with the number of rows that each tab found. */
export interface LaborAndPartsFilter {
  laborFilter: LaborFilter;
  partsFilter: PartsFilter;
  laborFilterResultCount: number;
  partsFilterResultCount: number;
}

/**
 * Payload types are tied to the action type, so the `switch` below narrows `action.payload`
 * without casts. The two resets carry no payload.
 */
export type LaborAndPartsFilterAction =
  | { type: typeof UPDATE_LI_TIME_FRAME_FILTER; payload: TimeFrame }
  | { type: typeof UPDATE_LI_LABOR_HIDE_COMPLETE_FILTER; payload: boolean }
  | { type: typeof UPDATE_LI_LABOR_ASSETS_FILTER; payload: PickedItem[] }
  | { type: typeof UPDATE_LI_LABOR_ASSIGNEE_FILTER; payload: PickedItem[] }
  | { type: typeof UPDATE_LI_PART_HIDE_COMPLETE_FILTER; payload: boolean }
  | { type: typeof UPDATE_LI_PART_ASSETS_FILTER; payload: PickedItem[] }
  | { type: typeof UPDATE_LI_PART_ASSIGNEE_FILTER; payload: PickedItem[] }
  | { type: typeof UPDATE_PART_FILTER_RESULT_COUNT; payload: number }
  | { type: typeof UPDATE_LABOR_FILTER_RESULT_COUNT; payload: number }
  | { type: typeof UPDATE_TO_INITIAL_LABOR_FILTERS }
  | { type: typeof UPDATE_TO_INITIAL_PARTS_FILTERS };

/**
 * A function and not a constant, because the label is translated when it runs: a reset takes the
 * wording that `translator` gives at that moment, not the one from when the module was loaded.
 */
function initialLabor(): Pick<LaborAndPartsFilter, 'laborFilter' | 'laborFilterResultCount'> {
  return {
    laborFilter: {
      timeFrame: {
        value: translator(TimeFrameFilterValue.ALL_TIME),
        start: null,
        end: null,
      },
      laborHideCompleted: false,
      laborAssets: [],
      laborAssignees: [],
    },
    laborFilterResultCount: 0,
  };
}

/** New each time: a reset makes the list read, and count, again. */
const initialParts = (): Pick<LaborAndPartsFilter, 'partsFilter' | 'partsFilterResultCount'> => ({
  partsFilter: { partsHideCompleted: false, partsAssets: [], partsAssignees: [] },
  partsFilterResultCount: 0,
});

export function laborAndPartsFilterReducer(
  state: LaborAndPartsFilter = { ...initialLabor(), ...initialParts() },
  action: LaborAndPartsFilterAction,
): LaborAndPartsFilter {
  // Copies both levels, the slice and its labor filter, so that the earlier state is never
  // altered. `labor({ laborAssets: [x] })` keeps the time frame, the assignees, the flag and both
  // counts.
  const labor = (change: Partial<LaborFilter>) => ({
    ...state,
    laborFilter: { ...state.laborFilter, ...change },
  });
  const parts = (change: Partial<PartsFilter>) => ({
    ...state,
    partsFilter: { ...state.partsFilter, ...change },
  });
  switch (action.type) {
    // The time frame is replaced whole: a payload without `seededID` leaves none over from the
    // earlier choice.
    case UPDATE_LI_TIME_FRAME_FILTER:
      return labor({ timeFrame: action.payload });
    case UPDATE_LI_LABOR_HIDE_COMPLETE_FILTER:
      return labor({ laborHideCompleted: action.payload });
    case UPDATE_LI_LABOR_ASSETS_FILTER:
      return labor({ laborAssets: action.payload });
    case UPDATE_LI_LABOR_ASSIGNEE_FILTER:
      return labor({ laborAssignees: action.payload });
    case UPDATE_LI_PART_HIDE_COMPLETE_FILTER:
      return parts({ partsHideCompleted: action.payload });
    case UPDATE_LI_PART_ASSETS_FILTER:
      return parts({ partsAssets: action.payload });
    case UPDATE_LI_PART_ASSIGNEE_FILTER:
      return parts({ partsAssignees: action.payload });
    // A count sits outside the filter objects, so storing it leaves `partsFilter` the same object,
    // and whatever depends on that reference sees no change of filter.
    case UPDATE_PART_FILTER_RESULT_COUNT:
      return { ...state, partsFilterResultCount: action.payload };
    case UPDATE_LABOR_FILTER_RESULT_COUNT:
      return { ...state, laborFilterResultCount: action.payload };
    // The spread comes last so that the fresh values win. With 2 assets picked and a labor count
    // of 7, this gives no assets and a count of 0, while the parts half stays.
    case UPDATE_TO_INITIAL_LABOR_FILTERS:
      return { ...state, ...initialLabor() };
    case UPDATE_TO_INITIAL_PARTS_FILTERS:
      return { ...state, ...initialParts() };
    default:
      return state;
  }
}
