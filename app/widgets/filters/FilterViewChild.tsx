import { Fragment, useState } from 'react';
import { Text, View } from 'react-native';

import { RadioGroup } from '@/app/kit/controls/RadioGroup';
import { Card } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { SwitchRow } from '@/app/kit/rows/SwitchRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { chosenEntries, shownValue } from './filterOperations';
import { FilterPicker } from './FilterPicker';
import {
  type FilterItem,
  type FilterSection,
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
  onOpen: (item: ListFilterItem) => void;
}

function ItemRow({ item, filters, onFilterUpdated, onOpen }: ItemRowProps) {
  const { filterProperty, title } = item;
  const entries = chosenEntries(filters, filterProperty);
  switch (item.filterType) {
    case FilterTypes.RADIO_BUTTON:
      return (
        <RadioGroup
          title={title}
          choices={item.options.data}
          selectedID={entries[0]?.id}
          onSelect={(choice) => onFilterUpdated(filterProperty, [{ ...choice }])}
        />
      );
    case FilterTypes.TOGGLE_BUTTON:
      return (
        <SwitchRow
          label={title}
          value={filters[filterProperty] === true}
          onValueChange={(isOn) => onFilterUpdated(filterProperty, isOn)}
        />
      );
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

const Heading = ({ title, subtitle }: FilterSection) =>
  title ? (
    <View style={globalSS.mb8}>
      <Text role="heading" aria-level={2} style={[globalSS.fs5, globalSS.fw_bold]}>
        {title}
      </Text>
      {subtitle ? <Text style={[globalSS.fs2point5, globalSS.color_label_secondary]}>{subtitle}</Text> : null}
      <View style={globalSS.pt8}>
        <Divider />
      </View>
    </View>
  ) : null;

/** All filters of a template, a card for each section. */
export function FilterViewChild({ filterTemplate, filters, onFilterUpdated }: FilterViewChildProps) {
  const [picked, setPicked] = useState<ListFilterItem | null>(null);
  return (
    <>
      {filterTemplate.filterSections.map((section, place) => (
        <Card key={place} style={globalSS.mb16}>
          <Heading {...section} />
          {section.filterItems.map((item, index) => {
            const isLast = index === section.filterItems.length - 1;
            const hasDivider = !isLast && item.filterType !== FilterTypes.TOGGLE_BUTTON;
            return (
              <Fragment key={item.filterProperty}>
                <ItemRow item={item} filters={filters} onFilterUpdated={onFilterUpdated} onOpen={setPicked} />
                {hasDivider ? <Divider /> : null}
              </Fragment>
            );
          })}
        </Card>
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
