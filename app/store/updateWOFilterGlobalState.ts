import { AssetWOListFilterActionTypes } from '@/app/constants/actionTypes';
import {
  CompletedDateValue,
  DueAtHrsValue,
  DueAtKmMilesValue,
  DueDateValue,
} from '@/app/constants/filterValues';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import type { TextKey } from '@/app/strings/translator';
import { keyValueStore } from '@/platform/keyValueStore';
import type { AssetWorkOrderFilters } from './assetWorkOrderFiltersReducer';
import { getCompletedDateFilter, getDueDateFilter } from './dateWindows';
import { type FilterField, filterFields, keepOnDevice, placesOf } from './filterPlaces';
import type { AppDispatch } from './rootReducer';
import type { DateRangeChoice, ReadingChoice } from './workOrderFilters';

type Translate = (key: TextKey) => string;
type Stored<Value> = Value | null | undefined;

/** Null when there is none, or none that can be read. */
async function readStored(key: string): Promise<unknown> {
  try {
    return JSON.parse((await keyValueStore.get(key)) ?? 'null');
  } catch {
    return null;
  }
}

/** The choice that was stored, by its key or by its name in the app's language. */
const chosenOf = (stored: Stored<{ value: string }>, choices: readonly TextKey[], t: Translate) =>
  choices.find((key) => stored?.value === key || stored?.value === t(key));

const restoreWindow =
  (
    choices: { readonly TODAY: TextKey; readonly CUSTOM: TextKey },
    windowOf: (value: string) => DateRangeChoice,
  ) =>
  (stored: Stored<DateRangeChoice>, t: Translate): DateRangeChoice => {
    const value = chosenOf(stored, Object.values(choices), t) ?? choices.TODAY;
    // "Next 7 days" counts from today on again; chosen days stay.
    return stored && value === choices.CUSTOM ? { ...stored, value } : windowOf(value);
  };

interface Threshold {
  readonly display: TextKey;
  readonly value: number;
}

const restoreReading =
  (choices: Readonly<Record<string, Threshold>>, first: Threshold) =>
  (stored: Stored<ReadingChoice>, t: Translate): ReadingChoice => {
    const keys = Object.values(choices).map(({ display }) => display);
    const value = chosenOf(stored, keys, t);
    return stored && value ? { ...stored, value } : { value: first.display, filterValue: first.value };
  };

const restoreDue = restoreWindow(DueDateValue, getDueDateFilter);
const restoreCompleted = restoreWindow(CompletedDateValue, getCompletedDateFilter);

const restore: { readonly [Field in FilterField]?: (stored: never, t: Translate) => unknown } = {
  dueDate: restoreDue,
  completedOnDate: restoreCompleted,
  dueHrs: restoreReading(DueAtHrsValue, DueAtHrsValue.FIFTY_HRS),
  dueMilesKm: restoreReading(DueAtKmMilesValue, DueAtKmMilesValue.TWO_FIFTY_KM),
};

/** The choices whose days are counted anew at each start, and stored so. */
const countedWindows: { readonly [Field in FilterField]?: readonly TextKey[] } = {
  dueDate: Object.values(DueDateValue),
  completedOnDate: Object.values(CompletedDateValue),
};

/** Names and ids of one tenant's people and places are nothing to the next user. */
const withoutPicks: Partial<AssetWorkOrderFilters> = {
  assets: [],
  assetSections: [],
  assignees: [],
  role: [],
  region: [],
  location: [],
  tags: [],
  source: [],
  integrationType: [],
  taskListFilters: undefined,
};

/** Brings back the work-order filters that were chosen on this device. `owner` stands for the user in their tenant. */
export async function updateWOFilterGlobalState(
  dispatch: AppDispatch,
  t: Translate,
  owner?: string | null,
): Promise<void> {
  for (const field of filterFields) {
    const { key, action } = placesOf(field);
    if (!key) continue;
    const stored = await readStored(key);
    const choice = restore[field] ? restore[field](stored as never, t) : (stored ?? true);
    // A choice that isn't recognised stays as it is stored: it may be a name in another language.
    if (chosenOf(stored as never, countedWindows[field] ?? [], t)) keepOnDevice({ [field]: choice });
    dispatch(action(choice));
  }

  const ofAsset = (await readStored(AsyncStorageKeys.ASSET_WO_FILTER_STATE)) as AssetWorkOrderFilters | null;
  if (!ofAsset) return;
  const isForeign = (await keyValueStore.get(AsyncStorageKeys.ASSET_WO_FILTER_OWNER)) !== (owner ?? null);
  const { taskListFilters, completedOnDate } = ofAsset;
  const dueDate = restoreDue(ofAsset.dueDate, t);
  dispatch({
    type: AssetWOListFilterActionTypes.UPDATE_TO_SAVED_WO_FILTERS,
    payload: {
      ...ofAsset,
      dueDate,
      completedOnDate: restoreCompleted(completedOnDate, t),
      ...(taskListFilters?.dueDate && { taskListFilters: { ...taskListFilters, dueDate } }),
      ...(isForeign && withoutPicks),
    },
  });
}
