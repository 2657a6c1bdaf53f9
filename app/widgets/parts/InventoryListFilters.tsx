/*
 * Shows a window that narrows a list of parts by place, type, family, package style and vendor. It
 * holds no choices itself: each change goes to the caller as a whole new filter object, and the
 * window shows what comes back in its props. Most kinds are passed on in the same call, but a
 * region or location first has its parts read from the database, so the caller hears of it only
 * after that read.
 */
import { attempt } from '@/app/kit/hooks/useAction';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { MapBase } from '@/app/kit/lists/MapBase';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { PickedItem } from '@/app/store/Row';
import { textsOf, translator } from '@/app/strings/translator';
import { CountedFilter, countLabels } from '@/app/widgets/filters/CountedFilter';
import type { FilterLabel } from '@/app/widgets/filters/FilterTemplate';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { PartListFilter } from '@/KorvaneLib/Database/tables/inventory/partListFilter';

/**
 * One list of picked items for each field of the query's filter. A field added there is a type
 * error in NO_PART_FILTERS until it gets its empty list.
 */
export type PartFilters = Record<keyof PartListFilter, readonly PickedItem[]>;

export const NO_PART_FILTERS: PartFilters = {
  region: [],
  location: [],
  productType: [],
  productFamily: [],
  packageStyles: [],
  vendor: [],
  parts: [],
};

const text = textsOf('scenes.tools.partfilters');

/**
 * The rows of the window and the labels both follow this order. `parts` has no entry because
 * nobody picks it: it is worked out from region and location.
 */
const KINDS = [
  { field: 'region', title: 'region', table: 'Region' },
  { field: 'location', title: 'location', table: 'StockroomTable' },
  { field: 'productType', title: 'producttype', table: 'ProductTypes' },
  { field: 'productFamily', title: 'productfamily', table: 'ProductFamilies' },
  { field: 'packageStyles', title: 'packagestyle', table: 'PackageStyles' },
  { field: 'vendor', title: 'vendor', table: 'Client' },
] as const;

/**
 * These two take a single choice, and a change of either one means that `parts` must be read
 * again.
 */
const isPlace = (field: keyof PartFilters) => field === 'region' || field === 'location';

export const partFilterLabels = (filters: PartFilters): FilterLabel[] =>
  countLabels(KINDS.map(({ field, title }) => [text(title), filters[field]]));

/**
 * With neither a region nor a location left, `parts` becomes empty without a query, so the parts
 * of a former place do not linger in the filter.
 */
async function withPartsOfPlace(filters: PartFilters): Promise<PartFilters> {
  const [regionID, stockroomID] = [filters.region[0]?.id, filters.location[0]?.id];
  const parts =
    regionID || stockroomID
      ? await tables.Products.getProductsByRegionAndLocation(regionID, stockroomID)
      : [];
  return { ...filters, parts };
}

interface InventoryListFiltersProps {
  inventoryListFilters: PartFilters;
  /** Gets each choice at once. */
  onFilterUpdated: (filters: PartFilters) => void;
  /** How many parts pass. */
  inventoryCount: number;
  onModalCancel: () => void;
}

/** The filters of a list of parts, in a window of their own. What they show comes back from the list. */
export function InventoryListFilters({
  inventoryListFilters: filters,
  onFilterUpdated,
  inventoryCount,
  onModalCancel,
}: InventoryListFiltersProps) {
  const regionID = filters.region[0]?.id;
  const updateSelections = (field: keyof PartFilters, chosen: PickedItem[]) => {
    const next = { ...filters, [field]: chosen };
    // The other kinds leave `parts` as it was, since the spread above carries it over.
    if (!isPlace(field)) return onFilterUpdated(next);
    // If the read fails, onFilterUpdated is not called, so the list keeps its former filters.
    void attempt(
      'InventoryListFilters.place',
      async () => onFilterUpdated(await withPartsOfPlace(next)),
      tellReadFailure,
    );
  };

  return (
    <RenderModalView onBackPressed={onModalCancel}>
      <FilterView
        texts={{
          title: text('filters'),
          close: translator('global.done'),
          reset: text('reset'),
          result: translator('components.filters.filterresultcount_plural', { count: inventoryCount }),
        }}
        onModalClosedEvent={onModalCancel}
        resetFiltersEvent={() => onFilterUpdated(NO_PART_FILTERS)}
      >
        <CardNarrow>
          <MapBase
            data={KINDS}
            keyExtractor={({ field }) => field}
            renderItem={({ item: { field, title, table } }) => (
              <CountedFilter
                title={text(title)}
                entityType={tables[table]}
                filter={field === 'location' && regionID ? new Filter('regionID', regionID) : null}
                isMultiSelect={!isPlace(field)}
                chosen={filters[field]}
                onChosen={(chosen) => updateSelections(field, chosen)}
              />
            )}
            ItemSeparatorComponent={Divider}
          />
        </CardNarrow>
      </FilterView>
    </RenderModalView>
  );
}
