/*
 * Opens a selection list in a window and lets the given table answer everything about its rows:
 * heading, ids, texts, picture and the rows themselves. SelectionListBase asks for rows through
 * getData with the search text, to which the filters and the ids of the selected rows are added.
 * The list and the window's back action share onCancel.
 */
import { ImageSizes } from '@/app/constants/images';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { FileView } from '@/app/widgets/attachments/FileView';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { SelectionListSettings } from './SelectionListAdvanced';
import { SelectionListBase } from './SelectionListBase';

/**
 * getRenderItemID is left out because the table's getEntityID fills it. The same method makes the
 * selected ids, so both sides compare alike. A label in formModalHeaderProps wins over the table's
 * title, as it is spread later.
 */
interface DefaultSelectionListModalProps extends Omit<SelectionListSettings<AnyRow>, 'getRenderItemID'> {
  /** The table that is picked from. */
  entityType: Table;
  /** Handed to the table, whose filters may have a form of their own. */
  filters?: SelectionListRequest['filters'] | object;
  onItemsSelected: (rows: AnyRow[]) => void;
  /** The list was left without a choice. */
  onCancel: () => void;
}

/** Picks among the rows of any table, in a window of its own. */
export const DefaultSelectionListModal = ({
  entityType: table,
  filters,
  onCancel,
  ...list
}: DefaultSelectionListModalProps) => (
  <RenderModalView onBackPressed={onCancel}>
    <SelectionListBase
      {...list}
      formModalHeaderProps={{
        label: table.getSelectionListTitle(list.isMultiSelect),
        ...list.formModalHeaderProps,
      }}
      getRenderItemID={(row) => table.getEntityID(row)}
      renderListItem={({ item }) => {
        // A row without a file id gets no picture at its left.
        const fileID = table.getSelectionListItemProfileFileID(item);
        return (
          <DetailSectionLabel
            title={table.getSelectionListItemTitle(item)}
            subtitle={table.getSelectionListItemSubTitle(item)}
            leftView={fileID ? <FileView fileID={fileID} imageSize={ImageSizes.small} imageTypeOnly /> : null}
          />
        );
      }}
      getData={(searchString) =>
        table.getSelectionListItems({
          searchString,
          filters: filters as SelectionListRequest['filters'],
          selectedIDs: list.selectedItems?.length
            ? list.selectedItems.map((row) => table.getEntityID(row))
            : undefined,
        })
      }
      onCancel={onCancel}
    />
  </RenderModalView>
);
