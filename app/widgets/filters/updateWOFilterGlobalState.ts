import dayjs from 'dayjs';

import { AssetWOListFilterActionTypes } from '@/app/constants/actionTypes';
import {
  CompletedDateValue,
  DueAtHrsValue,
  DueAtKmMilesValue,
  DueDateValue,
} from '@/app/constants/filterValues';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import type { AssetWorkOrderFilters } from '@/app/store/assetWorkOrderFiltersReducer';
import { getCompletedDateFilter, getDueDateFilter } from '@/app/store/dateWindows';
import { type FilterField, filterFields, placesOf } from '@/app/store/filterPlaces';
import type { AppDispatch } from '@/app/store/rootReducer';
import { type DateRangeChoice, noPicks, type ReadingChoice } from '@/app/store/workOrderFilters';
import type { TextKey } from '@/app/strings/translator';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { keyValueStore } from '@/platform/keyValueStore';
import { keepFilters } from './keepFilters';

type Translate = (key: TextKey) => string;
type Stored<Value> = Value | null | undefined;

/** Null when there is none, or none that can be read. */
async function readStored(key: string): Promise<unknown> {
  try {
    return JSON.parse((await StorageManager.getUserItem(key)) || 'null');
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

const restoreCompleted = restoreWindow(CompletedDateValue, getCompletedDateFilter);

/** Days that have all passed would hide what is due now, at every start. */
const restoreDue: typeof restoreCompleted = (stored, t) => {
  const isOver =
    stored && chosenOf(stored, [DueDateValue.CUSTOM], t) && dayjs(stored.end).isBefore(dayjs(), 'day');
  return restoreWindow(DueDateValue, getDueDateFilter)(isOver ? null : stored, t);
};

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

/** Whether an asset's filters are still those of the device, and somebody else's people and places are in them. */
async function areForeign(owner: string): Promise<boolean> {
  const { ASSET_WO_FILTER_STATE, ASSET_WO_FILTER_OWNER } = AsyncStorageKeys;
  const own = await keyValueStore.get(ASSET_WO_FILTER_STATE + owner);
  return own === null && (await keyValueStore.get(ASSET_WO_FILTER_OWNER)) !== owner;
}

/** Brings back the work-order filters that the person has chosen who is signed in. */
export async function updateWOFilterGlobalState(dispatch: AppDispatch, t: Translate): Promise<void> {
  const owner = StorageManager.getSessionKey('');
  if (owner === null) return;
  const read = filterFields.map(async (field) => {
    const { key } = placesOf(field);
    return key ? [{ field, stored: await readStored(key) }] : [];
  });
  const ofFields = (await Promise.all(read)).flat();
  const ofAsset = (await readStored(AsyncStorageKeys.ASSET_WO_FILTER_STATE)) as AssetWorkOrderFilters | null;
  const isForeign = await areForeign(owner);
  // By now somebody else may be signed in.
  if (owner !== StorageManager.getSessionKey('')) return;

  for (const { field, stored } of ofFields) {
    const choice = restore[field] ? restore[field](stored as never, t) : (stored ?? true);
    // A choice that isn't recognised stays as it is stored: it may be a name in another language.
    if (chosenOf(stored as never, countedWindows[field] ?? [], t)) keepFilters({ [field]: choice });
    dispatch(placesOf(field).action(choice));
  }

  if (!ofAsset) return;
  const { taskListFilters, completedOnDate } = ofAsset;
  const dueDate = restoreDue(ofAsset.dueDate, t);
  dispatch({
    type: AssetWOListFilterActionTypes.UPDATE_TO_SAVED_WO_FILTERS,
    payload: {
      ...ofAsset,
      dueDate,
      completedOnDate: restoreCompleted(completedOnDate, t),
      ...(taskListFilters?.dueDate && { taskListFilters: { ...taskListFilters, dueDate } }),
      // Names and ids of one tenant's people and places are nothing to the next user.
      ...(isForeign && { ...noPicks, taskListFilters: undefined }),
    },
  });
}
