import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import type { FilterState, FilterTemplate } from '@/app/widgets/filters/FilterTemplate';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  ASSET_VIEW_TABLES,
  type AssetListOptions,
  type AssetView,
} from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { filterPropertiesOf, useStickyFilters } from './stickyFilters';

interface AssetSearchOptions {
  template: FilterTemplate;
  /** Only the assets of this group. */
  assetGroupID?: string | null;
  /** Assets that are listed whatever is searched for. Give the same list as long as they are the same. */
  alsoIDs?: readonly string[];
  /** What narrows the list besides. Give the same record as long as it holds. */
  offered?: AssetListOptions;
  /** Another number reads the filters again. */
  visit?: number;
}

/** The first assets that fit, followed by those asked for by their ids. */
export async function getAssetData(
  filters: FilterState,
  searchText: string,
  { template, assetGroupID, alsoIDs = [], offered }: AssetSearchOptions,
): Promise<AssetView[]> {
  const ofGroup = assetGroupID ? [{ entityTableName: 'AssetGroups', value: [{ id: assetGroupID }] }] : [];
  const filterProperties = [...filterPropertiesOf(template, filters), ...ofGroup];
  const found = await tables.Asset.getAssetViewsByFilter({ ...offered, filterProperties }, searchText);
  const missing = alsoIDs.filter((id) => !found.some(({ assetID }) => assetID === id));
  return missing.length > 0 ? [...found, ...(await tables.Asset.getAssetViews(missing))] : found;
}

/** A list of assets that is searched and filtered. `bar` is what its search bar takes. */
export function useAssetSearch({ template, assetGroupID, alsoIDs, offered, visit }: AssetSearchOptions) {
  const sticky = useStickyFilters(visit);
  const { filters } = sticky;
  const [searchText, searchTextChangedEvent] = useState('');
  const question = JSON.stringify([searchText, filters]);
  const [kept, setKept] = useState<{ question: string; assetIDs: readonly string[] }>();
  const keptIDs = kept?.question === question ? kept.assetIDs : undefined;
  const {
    value: assets,
    error,
    again,
  } = useRead(
    async () =>
      filters &&
      getAssetData(filters, searchText, {
        template,
        assetGroupID,
        alsoIDs: [...(alsoIDs ?? []), ...(keptIDs ?? [])],
        offered,
      }),
    [
      filters,
      searchText,
      template,
      assetGroupID,
      alsoIDs,
      keptIDs,
      offered,
      useChanges('Asset', ...ASSET_VIEW_TABLES),
    ],
  );
  return {
    assets,
    error,
    again,
    /** They stay listed until something else is searched for, though an edit has made them fit no more. */
    keepListed: (assetIDs: readonly string[]) =>
      setKept({ question, assetIDs: [...(keptIDs ?? []), ...assetIDs] }),
    bar: { ...sticky, filterTemplate: template, searchText, searchTextChangedEvent },
  };
}

export type AssetSearch = ReturnType<typeof useAssetSearch>;
