import { filterFields, placesOf } from '@/app/store/filterPlaces';
import type { WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

/** Stores those of a person's choices that outlive the app's process. */
export function keepFilters(choices: Partial<WorkOrderFilters>): void {
  for (const field of filterFields) {
    const { key } = placesOf(field);
    if (key && field in choices) void StorageManager.setUserItem(key, JSON.stringify(choices[field]));
  }
}
