/*
 * Lists assets by search text and filters, which go into one database query that runs again when
 * they or the tables behind it change. A scan leads to an asset too: its description becomes the
 * search text, and it is selected. A newly created asset is added in front of the results until
 * the search or the filters change. MasterList draws the rows and reports the choice to the
 * caller.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { PMChartRoute } from '@/app/constants/routes';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { Scanner, type ScannerProps } from '@/app/scanning/Scanner';
import { textsOf, translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import {
  assetClassFilterItem,
  assetGroupsFilterItem,
  assetMakeFilterItem,
  assetModelFilterItem,
  assetStatusFilterItem,
  assetTypeFilterItem,
  clientFilterItem,
  locationFilterItem,
  regionFilterItem,
} from '@/app/widgets/filters/filterItems';
import { chosenEntries, getFilterLabels } from '@/app/widgets/filters/filterOperations';
import type { FilterState, ListFilterItem } from '@/app/widgets/filters/FilterTemplate';
import { FilterViewChild } from '@/app/widgets/filters/FilterViewChild';
import { SearchAndFilterComponent2 } from '@/app/widgets/filters/SearchAndFilterComponent2';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import { ASSET_VIEW_TABLES } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import { MasterList, type MasterSelection } from './MasterList';

const text = textsOf('scenes.tools.asset_resource.filters');

/** Rows and chips show how many are chosen, also of one. */
const section = (title: string, items: ListFilterItem[]) => ({
  title,
  subtitle: text('selectfilter'),
  filterItems: items.map((item) => ({ ...item, showSingleValue: false })),
});

/**
 * Used for the filter window, for the labels of the chosen filters and, flattened, for the query.
 * An item added here therefore takes part in all three.
 */
const AssetsFilters = {
  filterTemplateID: 'pmChartsAssetFilters',
  filterSections: [
    section(text('assetcategory'), [
      assetStatusFilterItem,
      assetTypeFilterItem,
      assetClassFilterItem,
      assetGroupsFilterItem,
    ]),
    section(text('additional'), [
      regionFilterItem,
      locationFilterItem,
      clientFilterItem,
      assetMakeFilterItem,
      assetModelFilterItem,
    ]),
  ],
};

async function getAssetListData(filters: FilterState, searchText: string, newID: string | undefined) {
  // Each filter item gives one entry, whether or not something is chosen for it. An item needs an
  // `entityType` in its list data, because its table name tells the query what the chosen entries
  // refer to.
  const filterProperties = AssetsFilters.filterSections
    .flatMap(({ filterItems }) => filterItems)
    .map(({ filterProperty, options }) => ({
      entityTableName: options.listData.entityType!.tableName,
      value: chosenEntries(filters, filterProperty),
    }));
  const listed = await tables.Asset.getAssetViewsByFilter({ filterProperties }, searchText);
  // Fetched separately only if the query didn't return it. Otherwise the asset would be listed
  // twice, with the same ID as key.
  const added =
    newID && !listed.some(({ assetID }) => assetID === newID)
      ? await tables.Asset.getAssetViews([newID])
      : [];
  return [...added, ...listed].map((asset) => ({
    id: asset.assetID!,
    title: assetTitle(asset),
    lines: [asset.locationName],
  }));
}

/**
 * The incoming ID is renamed because the list gets a `newID` of its own, which can lapse while the
 * caller still holds the old one.
 */
export function PMChartsAssetList({ newID: createdID, ...selection }: MasterSelection) {
  const navigation = useStackNavigation();
  const [searchText, setSearchText] = useState('');
  const [filters, setFilters] = useState<FilterState>({});
  const [isScanning, setIsScanning] = useState(false);
  // A new asset stands first, whatever is asked for, until something else is.
  const [passedID, setPassedID] = useState<string>();
  // With a created asset a7 and nothing passed, `newID` is a7. Typing sets `passedID` to a7 and
  // `newID` becomes undefined. When b2 is created next, the two differ again and b2 stands first,
  // with no reset needed.
  const newID = createdID === passedID ? undefined : createdID;
  const search = (typed: string) => {
    setPassedID(createdID);
    setSearchText(typed);
  };
  // Filters go through here, also when they are reset, so that the new asset gives up its place as
  // it does for a search.
  const filter = (next: FilterState) => {
    setPassedID(createdID);
    setFilters(next);
  };
  // `newID` is a dependency because the added row hangs on it: once it lapses, the list is read
  // again without that row.
  const reading = useRead(
    () => getAssetListData(filters, searchText, newID),
    [filters, searchText, newID, useChanges('Asset', ...ASSET_VIEW_TABLES)],
  );

  // Without a description the search is emptied. The filters stay as they are and may keep the
  // asset off the list, but it is selected by ID all the same.
  const found = ({ assetID, description }: AssetRow) => {
    search(description ?? '');
    selection.onSelect(assetID!);
  };
  // A string is handed on as `scanData` to a screen where the user picks an asset. Any other
  // result is a list, and the entity ID of its first entry is looked up.
  const onScanSuccess: ScannerProps['onScanSuccess'] = (result) => {
    setIsScanning(false);
    if (typeof result === 'string') {
      return navigation.push(PMChartRoute.EQUIPMENT, {
        nextRoute: PMChartRoute.EQUIP_ASSOC,
        scanData: result,
        // Coming back without a picked item changes nothing.
        onSelectedItem: ([picked]) => picked && found(picked.entity),
      });
    }
    const lookUp = async () => {
      const asset = await tables.Asset.getEntity(result[0]?.entityID);
      // A deleted asset is treated like one that doesn't exist: the alert is shown, and search and
      // selection stay as they were.
      if (asset && !asset.deleted) found(asset);
      else
        showAutoDismissAlert(
          translator('utils.alerts.title.qrscan'),
          translator('utils.alerts.messages.qrscannoassetassociation'),
        );
    };
    // The scanner's callback doesn't wait for the lookup, so a failed read is reported through
    // `tellReadFailure`.
    void attempt('PMChartsAssetList.scan', lookUp, tellReadFailure);
  };

  return (
    <>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent2
          searchInitialText={searchText}
          searchOnTextChangedEvent={search}
          filterLabels={getFilterLabels(AssetsFilters, filters)}
          showCount={false}
          totalCount={reading.value?.length}
          resetFiltersEvent={() => filter({})}
          onScanClicked={() => setIsScanning(true)}
        >
          <FilterViewChild
            filterTemplate={AssetsFilters}
            filters={filters}
            onFilterUpdated={(property, value) => filter({ ...filters, [property]: value })}
          />
        </SearchAndFilterComponent2>
      </View>
      <MasterList
        {...selection}
        newID={newID}
        rows={reading.value ?? []}
        reading={reading}
        searchText={searchText}
      />
      {isScanning ? (
        <RenderModalView onBackPressed={() => setIsScanning(false)}>
          <Scanner onNewAssociation onScanSuccess={onScanSuccess} onScanCancel={() => setIsScanning(false)} />
        </RenderModalView>
      ) : null}
    </>
  );
}
