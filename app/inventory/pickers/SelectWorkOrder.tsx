/*
 * Offers work orders for a choice, with the searching left to the database query. Typing changes
 * `searchText`, which leads `useRead` to call `getWorkOrders` again and remounts the list under
 * its new key. The flow picks the query: a check-in asks by the selected product, a check-out by
 * text and limit alone. The chosen row goes to the caller through `usePick`.
 */
import { useState } from 'react';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { type InventoryFlow, isCheckIn } from '@/app/inventory/InventoryFlow';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadState } from '@/app/kit/lists/ReadState';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { isSameID, isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { generateWorkOrderDurationString } from '@/KorvaneLib/Database/tables/maintenance/workOrderDueText';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { PickerPage } from './PickerPage';
import { usePick, type WorkPickerProps } from './usePick';

/** For a check-in it comes with the tasks that parts can come back from: JSON texts with commas between them. */
export type PickedWorkOrder = WorkOrderRow & { completed?: string | null; tasks?: string };

/**
 * Text and limit both go into the query; the rows aren't searched or cut afterwards. A check-in
 * without a selected product passes undefined as the product's id.
 */
function getWorkOrders(flow: InventoryFlow | undefined, searchText: string): Promise<PickedWorkOrder[]> {
  const page = { searchText, limit: LIST_MAX_LIMIT };
  return isCheckIn(flow)
    ? tables.WorkOrders.getWorkOrdersForInventoryCheckin(flow?.selectedProduct?.productID, page)
    : tables.WorkOrders.getWorkOrdersForInventoryCheckout(page);
}

/** The work orders that parts can go to, or come back from. */
export function SelectWorkOrder(props: WorkPickerProps<PickedWorkOrder>) {
  const { flow } = props;
  const [searchText, setSearchText] = useState('');
  // On an error the list below is given no rows, even if `rows` still holds some, so that its
  // empty state can show the failure and offer `again`.
  const { value: rows, error, again } = useRead(() => getWorkOrders(flow, searchText), [flow, searchText]);
  const [chosenID, pick] = usePick(props);

  // The second line joins what there is: displayID '17' with a duration text D gives '17 - D',
  // while a completed or closed order gives just '17', with no dash left over. `extraData` tells
  // the list that the mark has moved although the rows are the same.
  return (
    <PickerPage header={props.header} onSearch={setSearchText}>
      <FlatListBase
        key={searchText}
        {...testProps('workOrderPicker')}
        data={error ? [] : rows}
        extraData={chosenID}
        keyExtractor={({ workOrderID }) => workOrderID!}
        renderItem={({ item }) => (
          <ChoiceRow
            name={item.name}
            lines={[
              [
                item.displayID,
                item.completed || isSet(item.closed) ? null : generateWorkOrderDurationString(item.nextDue),
              ]
                .filter(Boolean)
                .join(' - '),
            ]}
            isChosen={isSameID(item.workOrderID, chosenID)}
            onPress={() => pick(item.workOrderID, item)}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={<ListTitle title={translator('scenes.tools.inventory.selectwo')} />}
        ListEmptyComponent={<ReadState value={rows} error={error} again={again} />}
        ListFooterComponent={<ListFooterComponent count={rows?.length} />}
        keyboardDismissMode="on-drag"
      />
    </PickerPage>
  );
}
