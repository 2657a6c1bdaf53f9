import type { ReactNode } from 'react';
import { View } from 'react-native';

import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { type CheckoutEntry, checkoutKey } from './checkout';
import { ProductCheckoutItem } from './ProductCheckoutItem';
import { rowHandlers } from './rowHandlers';

interface CheckoutCardsProps {
  entries: readonly CheckoutEntry[];
  /** Gets a function of the entries as they are by then. */
  onChange: (next: (entries: readonly CheckoutEntry[]) => CheckoutEntry[]) => void;
  validateQuantities?: boolean;
  quantityRequired?: boolean;
  /** Scrolls away with the cards, so that the keyboard leaves room for them. */
  header?: ReactNode;
}

const keyOf = ({ target }: CheckoutEntry) => checkoutKey(target);

/** A card for each part of a check-out. */
export const CheckoutCards = ({ entries, onChange, header, ...switches }: CheckoutCardsProps) => (
  <FlatListBase
    data={entries}
    keyExtractor={keyOf}
    ListHeaderComponent={header ? <View style={globalSS.mb16}>{header}</View> : null}
    renderItem={({ item: entry }) => (
      <ProductCheckoutItem
        product={entry.product}
        unitOfMeasureName={entry.unitOfMeasureName}
        quantity={entry.quantity}
        associatedProducts={entry.associatedProducts}
        {...switches}
        {...rowHandlers(entry, entry.target, (next) =>
          onChange((all) => all.map((other) => (keyOf(other) === keyOf(entry) ? next(other) : other))),
        )}
      />
    )}
    contentContainerStyle={globalSS.page}
    keyboardDismissMode="on-drag"
  />
);
