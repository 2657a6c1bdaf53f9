/*
 * Fills a page that has a cancel and save header with a list. The props it doesn't use itself go
 * on to `RenderSaveHeaderPage`, and the list scrolls by itself under the fixed top part.
 */
import type { ReactNode } from 'react';

import { FlatListBase, type FlatListBaseProps } from '@/app/kit/lists/FlatListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderSaveHeaderPage, type RenderSaveHeaderPageProps } from './RenderSaveHeaderPage';

interface RenderSaveHeaderFlatListPageProps<Item> extends Omit<RenderSaveHeaderPageProps, 'children'> {
  /** Stays in place while the list scrolls. */
  topContainerChildren?: ReactNode;
  /**
   * Spread last: a `contentContainerStyle` in here replaces the page margins.
   */
  flatListProps: FlatListBaseProps<Item>;
}

export const RenderSaveHeaderFlatListPage = <Item,>({
  topContainerChildren,
  flatListProps,
  ...page
}: RenderSaveHeaderFlatListPageProps<Item>) => (
  <RenderSaveHeaderPage {...page}>
    {topContainerChildren}
    <FlatListBase contentContainerStyle={globalSS.page} {...flatListProps} />
  </RenderSaveHeaderPage>
);
