/*
 * Fills a page that has a cancel and save header with a scrolling body. The children get the page
 * margins inside the scroll view, while the top part stands outside it and so brings its own
 * margins.
 */
import type { ReactNode } from 'react';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { PageBody } from './boxes';
import { RenderSaveHeaderPage, type RenderSaveHeaderPageProps } from './RenderSaveHeaderPage';
import { ScrollViewBase } from './ScrollViewBase';

interface RenderSaveHeaderScrollViewPageProps extends RenderSaveHeaderPageProps {
  /** Stays in place while the rest scrolls. */
  topContainerChildren?: ReactNode;
}

export const RenderSaveHeaderScrollViewPage = ({
  topContainerChildren,
  children,
  ...page
}: RenderSaveHeaderScrollViewPageProps) => (
  <RenderSaveHeaderPage {...page}>
    {topContainerChildren}
    <ScrollViewBase style={globalSS.flex1}>
      <PageBody>{children}</PageBody>
    </ScrollViewBase>
  </RenderSaveHeaderPage>
);
