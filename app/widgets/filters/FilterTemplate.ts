import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { AnyFilter } from '@/KorvaneLib/Database/Filter';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { Sql } from '@/platform/database/sql';

/** How a filter is shown and changed. */
export const FilterTypes = {
  /** Opens a picker. */
  SELECTION_LIST: 'selectionList',
  RADIO_BUTTON: 'radioButton',
  /** Like a selection list. */
  SELECT_BUTTON: 'selectButton',
  TOGGLE_BUTTON: 'toggleButton',
} as const;

export const SelectionListType = {
  SELECTION_LIST: 'selectionList',
  ASSET_GROUP_SELECTION_LIST: 'assetGroupSelectionList',
} as const;

interface Item {
  title: string;
  /** The key of its value in the filter state, and the id of its chip. */
  filterProperty: string;
  /** One chosen entry is shown by its name instead of the count. */
  showSingleValue?: boolean;
}

export interface ListFilterItem extends Item {
  filterType: typeof FilterTypes.SELECTION_LIST | typeof FilterTypes.SELECT_BUTTON;
  options: {
    isMultiselect: boolean;
    selectionListType: (typeof SelectionListType)[keyof typeof SelectionListType];
    /** Where the rows come from: the first of `data`, `query` and the table that is there. */
    listData: {
      entityType?: Table;
      query?: Sql;
      data?: readonly { id: string | number; display: string }[];
      listFilter?: AnyFilter;
    };
  };
}

export interface RadioChoice {
  id: string;
  /** In the chip. */
  name: string;
  /** Beside the radio button. */
  title: string;
}

export interface RadioFilterItem extends Item {
  filterType: typeof FilterTypes.RADIO_BUTTON;
  options: { data: readonly RadioChoice[] };
}

export interface ToggleFilterItem extends Item {
  filterType: typeof FilterTypes.TOGGLE_BUTTON;
  options?: undefined;
}

export type FilterItem = ListFilterItem | RadioFilterItem | ToggleFilterItem;

export interface FilterSection {
  title?: string;
  subtitle?: string;
  filterItems: readonly FilterItem[];
}

/** The filters of one list. */
export interface FilterTemplate {
  filterTemplateID: string;
  filterSections: readonly FilterSection[];
}

export interface FilterEntry extends AnyRow {
  id: string | number;
  name: string;
}

/** The chosen entries, or whether a toggle is on. */
export type FilterStateValue = readonly FilterEntry[] | boolean;

/** What is chosen, by filter property. The list's screen owns it; it holds only what JSON can keep. */
export type FilterState = Readonly<Record<string, FilterStateValue | undefined>>;

/** A filter that is set, as a chip. */
export interface FilterLabel {
  id: string | number;
  value: string;
}
