import { useState } from 'react';

import { filterFields, placesOf } from '@/app/store/filterPlaces';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { WOFilterActions } from '@/app/store/WOFilterActions';
import { getWorkOrderFiltersInitialState, type WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { keepFilters } from '@/app/widgets/filters/keepFilters';
import type { FilterChanges } from './ShownFilters';

/**
 * The filters of a work-order list: those of the whole maintenance tab, or, when the list opens with some, a copy of
 * its own that goes with it.
 */
export function useListFilters(initial?: WorkOrderFilters) {
  const dispatch = useAppDispatch();
  const common = useAppSelector((state) => state.workOrderFiltersReducer);
  const [own, setOwn] = useState(initial);

  const change = (changes: FilterChanges) => {
    setOwn((current) => current && { ...current, ...changes });
    const shared = filterFields.filter((field) => field in changes && (!own || placesOf(field).isCommon));
    keepFilters(Object.fromEntries(shared.map((field) => [field, changes[field]])));
    for (const field of shared) dispatch(placesOf(field).action(changes[field]));
  };
  const reset = () => {
    const neutral = getWorkOrderFiltersInitialState();
    setOwn((current) => current && neutral);
    keepFilters(neutral);
    dispatch(WOFilterActions.setWOFiltersInitialState());
  };
  return { filters: own ?? common, change, reset };
}
