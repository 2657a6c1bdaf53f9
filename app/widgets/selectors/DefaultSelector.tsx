/*
 * Offers the rows of whichever table the caller passes in, using that table's own methods for
 * titles, subtitles, ids and the search. Each search also sends the ids of the rows chosen so far.
 * The selection belongs to the caller and comes in as selectedItems; the remaining settings go on
 * to SelectorBase untouched.
 */
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import type { SelectionListSettings } from '@/app/widgets/pickers/SelectionListAdvanced';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import type { Table } from '@/KorvaneLib/Database/Table';
import { shownChoice } from './selectorParts';

interface DefaultSelectorProps
  extends
    SelectorSettings<AnyRow>,
    Pick<
      SelectionListSettings<AnyRow>,
      'createNewComponentScreen' | 'addModalToCreateNewComponentScreen' | 'selectedItems'
    > {
  /** The table that is picked from. */
  entityType: Table;
  /** In place of the table's own name. */
  title?: string;
  /** Handed to the table, whose filters may have a form of their own. */
  filters?: SelectionListRequest['filters'] | object;
}

/** Picks among the rows of any table. */
export function DefaultSelector({
  entityType: table,
  title,
  filters,
  selectedItems,
  ...settings
}: DefaultSelectorProps) {
  const { isMultiSelect = false } = settings;
  // With several allowed but just one row chosen, the field shows that row's name instead of a
  // count: one row gives its title, three rows give "3". The list's own title still follows
  // isMultiSelect alone, whatever number is chosen.
  const isSeveral = isMultiSelect && (selectedItems?.length ?? 0) > 1;
  return (
    <SelectorBase
      {...settings}
      title={title ?? table.getEntityName()}
      value={shownChoice(selectedItems, isSeveral, (row) => table.getSelectionListItemTitle(row))}
      listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
      selectedItems={selectedItems}
      getRenderItemID={(row) => table.getEntityID(row)}
      renderListItem={({ item }) => (
        <DetailSectionLabel
          title={table.getSelectionListItemTitle(item)}
          subtitle={table.getSelectionListItemSubTitle(item)}
        />
      )}
      getData={(searchString) =>
        table.getSelectionListItems({
          searchString,
          filters: filters as SelectionListRequest['filters'],
          selectedIDs: selectedItems?.map((row) => table.getEntityID(row)),
        })
      }
    />
  );
}
