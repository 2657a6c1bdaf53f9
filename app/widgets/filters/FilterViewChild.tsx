/*
 * Draws the sections of a filter template and, for each item, the control that fits its type.
 * Radio groups and switches report a change directly, while list items first open a picker that
 * all rows share. The values are not kept here: a change goes out with the item's property, and
 * the rows show it once the caller passes new filters.
 */
import { useState } from 'react';

import { RadioGroup } from '@/app/kit/controls/RadioGroup';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { SwitchRow } from '@/app/kit/rows/SwitchRow';
import { chosenEntries, shownValue } from './filterOperations';
import { FilterPicker } from './FilterPicker';
import { FilterSection } from './FilterSection';
import {
  type FilterItem,
  type FilterState,
  type FilterStateValue,
  type FilterTemplate,
  FilterTypes,
  type ListFilterItem,
} from './FilterTemplate';

interface FilterViewChildProps {
  filterTemplate: FilterTemplate;
  filters: FilterState;
  /** Gets each change at once: the item's property and its new value. */
  onFilterUpdated: (filterProperty: string, value: FilterStateValue) => void;
}

interface ItemRowProps extends Omit<FilterViewChildProps, 'filterTemplate'> {
  item: FilterItem;
  /**
   * Takes list items alone, because the picker needs their options.
   */
  onOpen: (item: ListFilterItem) => void;
}

function ItemRow({ item, filters, onFilterUpdated, onOpen }: ItemRowProps) {
  const { filterProperty, title } = item;
  const entries = chosenEntries(filters, filterProperty);
  switch (item.filterType) {
    case FilterTypes.RADIO_BUTTON:
      // A radio choice is stored as a list with one entry, the same shape as a list filter, so the
      // first entry is the selected one. With nothing chosen the id is undefined and no button is
      // selected.
      return (
        <RadioGroup
          title={title}
          choices={item.options.data}
          selectedID={entries[0]?.id}
          onSelect={(choice) => onFilterUpdated(filterProperty, [{ ...choice }])}
        />
      );
    case FilterTypes.TOGGLE_BUTTON:
      // Compared with true because the state may also hold a list or nothing; both read as off.
      return (
        <SwitchRow
          label={title}
          value={filters[filterProperty] === true}
          onValueChange={(isOn) => onFilterUpdated(filterProperty, isOn)}
        />
      );
    // Selection lists and select buttons both arrive here. The two cases above narrow the type to
    // ListFilterItem, which onOpen requires.
    default:
      return (
        <DetailSection
          title={title}
          value={{ name: shownValue(item, entries) }}
          isRightIcon
          onPress={() => onOpen(item)}
        />
      );
  }
}

/** All filters of a template, a card for each section. */
export function FilterViewChild({ filterTemplate, filters, onFilterUpdated }: FilterViewChildProps) {
  // Holds the item and not its entries, so the open picker gets its chosen entries from the
  // current filters at each render.
  const [picked, setPicked] = useState<ListFilterItem | null>(null);
  return (
    <>
      {filterTemplate.filterSections.map((section, place) => (
        <FilterSection key={place} title={section.title} subtitle={section.subtitle}>
          {section.filterItems.map((item) => (
            <ItemRow
              key={item.filterProperty}
              item={item}
              filters={filters}
              onFilterUpdated={onFilterUpdated}
              onOpen={setPicked}
            />
          ))}
        </FilterSection>
      ))}
      {picked ? (
        <FilterPicker
          item={picked}
          isMultiSelect={picked.options.isMultiselect}
          chosen={chosenEntries(filters, picked.filterProperty)}
          onChosen={(entries) => onFilterUpdated(picked.filterProperty, entries)}
          onClose={() => setPicked(null)}
        />
      ) : null}
    </>
  );
}
