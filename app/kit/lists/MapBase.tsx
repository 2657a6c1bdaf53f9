/*
 * Renders each item of an array in a keyed fragment, with an optional separator between
 * neighbours.
 */
import { type ComponentType, Fragment, type ReactNode } from 'react';

interface MapBaseProps<Item> {
  data?: readonly Item[] | null;
  keyExtractor: (item: Item, index: number) => string;
  renderItem: (row: { item: Item; index: number }) => ReactNode;
  ItemSeparatorComponent?: ComponentType;
}

/** A short list, laid out whole: for places that scroll already. */
export function MapBase<Item>({
  data,
  keyExtractor,
  renderItem,
  ItemSeparatorComponent,
}: MapBaseProps<Item>) {
  // Without data it returns undefined, which draws nothing. The last row gets no separator: three
  // items have two.
  return data?.map((item, index) => (
    <Fragment key={keyExtractor(item, index)}>
      {renderItem({ item, index })}
      {ItemSeparatorComponent && index < data.length - 1 ? <ItemSeparatorComponent /> : null}
    </Fragment>
  ));
}
