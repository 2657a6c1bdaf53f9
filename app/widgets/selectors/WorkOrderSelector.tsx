/*
 * Offers work orders for selection, with searching, titles and subtitles left to the work orders
 * table. The badge of a row shows externalID, or displayID when the former is missing or empty.
 * The caller holds the selection and passes it back in as workOrders.
 */
import { DetailSectionBadgeLabel } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { shownChoice } from './selectorParts';

/**
 * Partial, because a chosen row may carry just some of the columns; the rows' titles therefore
 * fall back to an empty text.
 */
type WorkOrder = Partial<WorkOrderRow> & AnyRow;

interface WorkOrderSelectorProps extends SelectorSettings<WorkOrder> {
  workOrders?: readonly WorkOrder[] | null;
}

/** Picks among the open work orders. */
export function WorkOrderSelector({ workOrders, ...settings }: WorkOrderSelectorProps) {
  // With several allowed, the field shows the count, so one chosen work order reads "1".
  const { isMultiSelect = false } = settings;
  const table = tables.WorkOrders;
  return (
    <SelectorBase
      {...settings}
      title={table.getEntityName(isMultiSelect)}
      value={shownChoice(workOrders, isMultiSelect, (row) => table.getSelectionListItemTitle(row))}
      listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
      selectedItems={workOrders}
      getRenderItemID={(row) => table.getEntityID(row)}
      renderListItem={({ item }) => (
        <DetailSectionBadgeLabel
          title={item.name ?? ''}
          subtitle={table.getSelectionListItemSubTitle(item)}
          idBadgeNumber={item.externalID || item.displayID}
        />
      )}
      getData={(searchString) =>
        table.getSelectionListItems({
          searchString,
          selectedIDs: workOrders?.map((row) => table.getEntityID(row)),
        })
      }
    />
  );
}
