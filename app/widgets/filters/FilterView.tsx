import type { PropsWithChildren } from 'react';

import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import { FilterFooter } from './FilterFooter';

interface FilterViewProps extends PropsWithChildren {
  onModalClosedEvent: () => void;
  resetFiltersEvent: () => void;
  /** How many rows pass the filters. */
  totalCount?: number;
  /** In place of the usual texts of the title and the three ways on. */
  texts?: { title: string; close: string; reset: string; result: string };
}

const usualTexts = (count: number) => ({
  title: translator('components.filters.filters'),
  close: translator('components.filters.done'),
  reset: translator('components.filters.resetfilters'),
  result: translator('components.filters.filterresultcount', { count }),
});

/** The frame of a filter screen. Every choice counts at once, so all ways out keep it. */
export function FilterView({
  onModalClosedEvent,
  resetFiltersEvent,
  totalCount = 0,
  texts = usualTexts(totalCount),
  children,
}: FilterViewProps) {
  return (
    <Page>
      <FormModalHeader
        label={texts.title}
        labelLeft={texts.close}
        isLeftEnabled
        onCancel={onModalClosedEvent}
      />
      <ScrollViewBase style={globalSS.flex1}>
        <PageBody>{children}</PageBody>
      </ScrollViewBase>
      <BottomContainer>
        <FilterFooter
          reset={texts.reset}
          result={texts.result}
          onReset={resetFiltersEvent}
          onShow={onModalClosedEvent}
        />
      </BottomContainer>
    </Page>
  );
}
