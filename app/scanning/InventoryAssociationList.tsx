/*
 * Searches the parts by text and opens the linking screen for the one that is pressed. The read
 * runs again when the search text or the Products table changes. Nothing is linked here: the scan
 * data and both callbacks are only carried along to the details screen, which does the write and
 * calls them.
 */
import { useState } from 'react';

import { TaskRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { useLinkingHeader } from './linkingParts';

/** Both callbacks come once the stack is back at its first screen. */
export interface InventoryAssociationParams {
  scanData: string;
  /**
   * Optional, like the one for cancelling; without it the details screen still links the code and
   * goes back, and just tells nobody.
   */
  linkingSuccessCallback?: (linked: { identifier: IdentifierRow; product: ProductRow }) => void;
  linkingCancelledCallback?: () => void;
}

declare global {
  interface RouteParams {
    /**
     * Takes the bare parameters; the details route has the same ones plus the product, which is
     * why a press can spread route.params into the push.
     */
    [TaskRoute.INVENTORY_ASSOCIATION_LIST]: InventoryAssociationParams;
  }
}

/** Picks the part that a new code is to be linked to. */
export function InventoryAssociationList({
  navigation,
  route,
}: ScreenProps<typeof TaskRoute.INVENTORY_ASSOCIATION_LIST>) {
  useLinkingHeader(translator('scenes.tools.inventory.listtitle'));
  const [searchText, setSearchText] = useState('');
  // The query gets the search text, so what is typed is looked up in the table and not just among
  // the rows already shown. The text must stay in the dependencies for that.
  const {
    value: products,
    error,
    again,
  } = useRead(() => tables.Products.searchFirstProducts(searchText), [searchText, useChanges('Products')]);

  // Covers the time without a value, both while reading and after a failed first read, where again
  // offers another try. An empty result is still an array and passes on to the list with its
  // search bar.
  if (!products)
    return (
      <Page>
        <ReadState error={error} again={again} />
      </Page>
    );
  return (
    <Page>
      <SearchBar onTextChanged={setSearchText} />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        {...testProps('productList')}
        data={products}
        keyExtractor={(product) => tables.Products.getEntityID(product)}
        renderItem={({ item: product }) => (
          <SimpleSelectorCell
            text={product.name ?? ''}
            subtitleText={product.number}
            onPress={() =>
              navigation.push(TaskRoute.INVENTORY_ASSOCIATION_DETAILS, { ...route.params, product })
            }
          />
        )}
      />
    </Page>
  );
}
