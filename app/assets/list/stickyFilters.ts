import { useState } from 'react';

import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { chosenEntries, getFilterItem } from '@/app/widgets/filters/filterOperations';
import type { FilterState, FilterStateValue, FilterTemplate } from '@/app/widgets/filters/FilterTemplate';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetListOptions } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import Korvane from '@/KorvaneLib/server/Korvane';

const KEY = AsyncStorageKeys.ASSET_STICKY_FILTERS;

const isEntryList = (value: unknown) =>
  Array.isArray(value) && value.every((entry) => entry && typeof entry === 'object');

/** What can't be read counts as no filter: it would stop all lists of assets for good. */
export function parseStickyFilters(stored: string | null | undefined): FilterState {
  try {
    return Object.fromEntries(
      Object.entries(JSON.parse(stored || '{}') as FilterState).filter(([, value]) => isEntryList(value)),
    );
  } catch {
    return {};
  }
}

/** The filters that a template has, as the query of assets takes them. */
export function filterPropertiesOf(
  template: FilterTemplate,
  filters: FilterState,
): NonNullable<AssetListOptions['filterProperties']> {
  return Object.keys(filters).flatMap((property) => {
    const options = getFilterItem(template, property)?.options;
    const table = options && 'listData' in options ? options.listData.entityType : undefined;
    return table ? [{ entityTableName: table.tableName, value: chosenEntries(filters, property) }] : [];
  });
}

/** Places that were deleted or moved since would leave every list of assets empty. */
async function withCurrentPlaces({ locations, ...filters }: FilterState): Promise<FilterState> {
  const chosen = chosenEntries({ locations }, 'locations');
  return chosen.length > 0 ? { ...filters, locations: await tables.Location.stillChosen(chosen) } : filters;
}

/**
 * The filters that all lists of assets share, under the names that their search bar takes. They are undefined until
 * they are read, and are read again for each new `visit`.
 */
export function useStickyFilters(visit = 0) {
  const { value: stored } = useRead(
    async () =>
      withCurrentPlaces(parseStickyFilters(await Korvane.getAsyncStorageBySession(KEY).catch(() => null))),
    [visit, useChanges('Location')],
  );
  const [chosen, setChosen] = useState<{ over?: FilterState; filters: FilterState }>();
  const filters = chosen && chosen.over === stored ? chosen.filters : stored;

  const choose = (next: FilterState) => {
    setChosen({ over: stored, filters: next });
    void attempt('useStickyFilters.store', () => Korvane.setAsyncStorageBySession(KEY, JSON.stringify(next)));
  };
  return {
    filters,
    onFilterUpdated: (property: string, value: FilterStateValue) => choose({ ...filters, [property]: value }),
    resetFilterEvent: () => choose({}),
  };
}
