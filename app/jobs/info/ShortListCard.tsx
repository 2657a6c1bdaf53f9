/*
 * Shows a list in two sizes: a card with its first `CARD_ROWS` rows and, on request, a modal page
 * with the whole of it. Both draw from the same `items`, `keyExtractor` and `renderItem`, so a row
 * looks alike in either. One flag, set by the link and cleared by the page's cancel button,
 * decides whether the page is mounted.
 */
import { type ReactElement, useState } from 'react';

import { CARD_ROWS } from '@/app/constants/limits';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { ShowMoreLink } from '@/app/widgets/comments/ShowMoreLink';

interface ShortListCardProps<Item> {
  items: readonly Item[];
  keyExtractor: (item: Item) => string;
  /**
   * Serves the card and the full list alike, so it can't tell from its argument which of them it
   * draws for.
   */
  renderItem: (row: { item: Item }) => ReactElement;
  /** The header of the whole list. */
  title: string;
  cancelLabel: string;
  linkID?: string;
  listID?: string;
}

/**
 * Declared outside the component so that it stays the same component from render to render. One
 * made inside would have its separators mounted anew each time.
 */
const Between = () => <DividerSpacing value={4} />;

/** The first rows of a list, and a link to a window with all of them. */
export function ShortListCard<Item>({
  items,
  title,
  cancelLabel,
  linkID,
  listID,
  ...rows
}: ShortListCardProps<Item>) {
  // The link appears only when rows are left out: a list of exactly `CARD_ROWS` items has none,
  // one item more brings it. The full list isn't mounted until the flag is set.
  const [showsAll, setShowsAll] = useState(false);
  return (
    <CardNarrow>
      <MapBase {...rows} data={items.slice(0, CARD_ROWS)} ItemSeparatorComponent={Between} />
      {items.length > CARD_ROWS ? (
        <>
          <Between />
          <ShowMoreLink
            accessibilityLabel={linkID}
            linkText={translator('global.showmore')}
            onShowMoreLinkPress={() => setShowsAll(true)}
          />
        </>
      ) : null}
      {showsAll ? (
        <RenderHeaderPage
          isModal
          formModalHeaderProps={{
            label: title,
            labelLeft: cancelLabel,
            isLeftEnabled: true,
            onCancel: () => setShowsAll(false),
          }}
        >
          <FlatListBase
            {...rows}
            {...testProps(listID)}
            data={items}
            ItemSeparatorComponent={Between}
            style={globalSS.bg_color_primary}
            contentContainerStyle={[globalSS.ph16, globalSS.pv8]}
          />
        </RenderHeaderPage>
      ) : null}
    </CardNarrow>
  );
}
