/*
 * Lists parts by search text and filters, either for browsing or as a picker for another screen.
 * Both inputs are state here, and a change to either reads the list again, as does a change to the
 * products or their units. The filter window works on the same state, so its count follows the
 * list behind it. A tapped row ends in `choose`, which opens the details or, for a picker, returns
 * the part to whoever asked.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { numberText } from '@/app/constants/numberText';
import { InventoryRoute } from '@/app/constants/routes';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { memoRow } from '@/app/kit/lists/memoRow';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import {
  InventoryListFilters,
  NO_PART_FILTERS,
  partFilterLabels,
} from '@/app/widgets/parts/InventoryListFilters';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ListedProduct } from '@/KorvaneLib/Database/tables/inventory/productQueries';
import { PartPicture } from './PartPicture';

declare global {
  interface RouteParams {
    /** With `onProductSelected` it is a picker. */
    [InventoryRoute.INVENTORY_LIST]: { onProductSelected?: (part: ListedProduct) => void } | undefined;
  }
}

export function InventoryListScreen({
  navigation,
  route,
}: ScreenProps<typeof InventoryRoute.INVENTORY_LIST>) {
  // The route may be opened without any params, hence the `?.`. Whether this function is there
  // decides the mode of the whole screen.
  const onProductSelected = route.params?.onProductSelected;
  const [filters, setFilters] = useState(NO_PART_FILTERS);
  const [searchText, setSearchText] = useState('');
  const [isFiltering, setIsFiltering] = useState(false);
  // `parts` is undefined until a first read has succeeded, which is why the counts below allow for
  // its absence. `useChanges` is called inside the dependency list, but still once on each render,
  // as a hook must be.
  const {
    value: parts,
    error,
    again,
  } = useRead(
    () => tables.Products.getProductsByFilters(filters, { searchText, limit: LIST_MAX_LIMIT }),
    [filters, searchText, useChanges('Products', 'UnitsOfMeasure')],
  );

  // While browsing, this screen stays in the stack beneath the details. As a picker it gives the
  // part to the caller first and then leaves, so the caller has the part by the time its own
  // screen is back.
  const choose = (part: ListedProduct) => {
    if (!onProductSelected)
      return navigation.navigate(InventoryRoute.INVENTORY_DETAILS, { productID: part.productID! });
    onProductSelected(part);
    navigation.goBack();
  };

  return (
    <Page>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent
          accessibilityLabel="Inventory Filter"
          searchOnTextChangedEvent={setSearchText}
          filterLabels={partFilterLabels(filters)}
          showAllFilters={() => setIsFiltering(true)}
        />
      </View>
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        data={parts}
        keyExtractor={({ productID }) => productID!}
        renderItem={({ item }) => (
          <InventoryListCell item={item} isAddFlow={Boolean(onProductSelected)} onPress={choose} />
        )}
        ListFooterComponent={<ListFooterComponent count={parts?.length} />}
      />
      {isFiltering ? (
        <InventoryListFilters
          inventoryListFilters={filters}
          onFilterUpdated={setFilters}
          inventoryCount={parts?.length ?? 0}
          onModalCancel={() => setIsFiltering(false)}
        />
      ) : null}
    </Page>
  );
}

interface InventoryListCellProps {
  item: ListedProduct;
  /**
   * True when the list is a picker. The chevron is then left out, since a tap opens no further
   * screen.
   */
  isAddFlow: boolean;
  onPress: (item: ListedProduct) => void;
}

/**
 * The picture stands beside the pressable area, not in it, because it has taps of its own:
 * touching it views or changes the picture and doesn't choose the part. The name is shown in
 * capitals, but the test label keeps it as stored. A part without a name still gets a row, with
 * its number below.
 */
const InventoryListCell = memoRow(({ item, isAddFlow, onPress }: InventoryListCellProps) => (
  <Row style={[globalSS.bg_color_primary, globalSS.pl16]}>
    <PartPicture part={item} imageSize={ImageSizes.small} />
    <Pressable
      {...testProps(item.name)}
      accessibilityValue={{ text: numberText(item.number) }}
      onPress={preventDoubleTap(() => onPress(item))}
      style={[globalSS.flex1, globalSS.flex_row, globalSS.ai_center, globalSS.p16]}
    >
      <View style={globalSS.flex1}>
        <Text style={globalSS.fs3}>{item.name?.toUpperCase()}</Text>
        <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{numberText(item.number)}</Text>
      </View>
      {isAddFlow ? null : <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorGray500} />}
    </Pressable>
  </Row>
));
