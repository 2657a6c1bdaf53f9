/*
 * Fills a page that has a cancel and save header with a list in sections. The props it doesn't use
 * itself go on to `RenderSaveHeaderPage`, which draws the header above and any bottom bar below.
 */
import type { ReactNode } from 'react';
import type { DefaultSectionT } from 'react-native';

import { SectionListBase, type SectionListBaseProps } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderSaveHeaderPage, type RenderSaveHeaderPageProps } from './RenderSaveHeaderPage';

interface RenderSaveHeaderSectionListPageProps<Item, Group> extends Omit<
  RenderSaveHeaderPageProps,
  'children'
> {
  /** Stays in place while the list scrolls. */
  topContainerChildren?: ReactNode;
  /**
   * Spread last, so a `contentContainerStyle` in here replaces the page margins instead of adding
   * to them.
   */
  sectionListProps: SectionListBaseProps<Item, Group>;
}

export const RenderSaveHeaderSectionListPage = <Item, Group = DefaultSectionT>({
  topContainerChildren,
  sectionListProps,
  ...page
}: RenderSaveHeaderSectionListPageProps<Item, Group>) => (
  <RenderSaveHeaderPage {...page}>
    {topContainerChildren}
    <SectionListBase contentContainerStyle={globalSS.page} {...sectionListProps} />
  </RenderSaveHeaderPage>
);
