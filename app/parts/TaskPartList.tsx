/*
 * Lists the planned parts of a work order, with search and filters, and leads from a selection to
 * the checkout window. Parts and tasks are read together and read again when the filters or one of
 * the watched tables change. Marks are kept by `taskProductID` rather than by row, so a selection
 * outlasts a new read, and the rows behind it are looked up afresh on each render. Checking out
 * hands these rows to `PartCheckoutModal`, whose completion ends the selection.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { BarredBody } from '@/app/kit/layouts/BarredBody';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadState } from '@/app/kit/lists/ReadState';
import { searchRows } from '@/app/kit/lists/searchData';
import { useMarks } from '@/app/kit/lists/useMarks';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import type { TaskCellLayout } from '@/app/store/taskCellLayout';
import { translator } from '@/app/strings/translator';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import {
  InventoryListFilters,
  NO_PART_FILTERS,
  partFilterLabels,
  type PartFilters,
} from '@/app/widgets/parts/InventoryListFilters';
import { tables } from '@/KorvaneLib/Database/registry';
import type { WorkOrderPart } from '@/KorvaneLib/Database/tables/inventory/productQueries';
import { getTaskCellTitle } from '@/KorvaneLib/Database/tables/maintenance/taskCellText';
import { TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { PartCheckoutModal } from './checkout/PartCheckoutModal';
import { isTaken, PartListCell } from './PartListCell';

/**
 * `layout` decides which fields of a task make up the title above its parts.
 */
interface TaskPartListProps {
  workOrderID: string;
  layout: TaskCellLayout;
}

/**
 * Tasks come as a map by ID so that each row finds its title without a search through the list.
 */
async function getProducts(workOrderID: string, filters: PartFilters) {
  const parts = await tables.Products.getProductsForWorkorderQuery(workOrderID, filters);
  const tasks = await tables.Tasks.getTaskViewsByWorkOrder(workOrderID);
  return { parts, tasks: new Map(tasks.map((task) => [task.taskID, task])) };
}

/** The parts planned on all tasks of a work order. Several can be checked out at once. */
export function TaskPartList({ workOrderID, layout }: TaskPartListProps) {
  const [filters, setFilters] = useState(NO_PART_FILTERS);
  // `useChanges` stands among the dependencies so that a checkout stored here or brought by a
  // download leads to a new read.
  const { value, error, again } = useRead(
    () => getProducts(workOrderID, filters),
    [
      workOrderID,
      filters,
      useChanges('AssociatedProducts', 'StockroomPart', 'Stockroom', ...TASK_VIEW_TABLES),
    ],
  );
  const [searchText, setSearchText] = useState('');
  const [isFiltering, setIsFiltering] = useState(false);

  const parts = value?.parts ?? [];
  // A mark holds only while its part is still listed and not yet taken. The test looks at all
  // parts read, not at those shown, so a search doesn't unpick what it hides.
  const marks = useMarks((id) => parts.some((part) => part.taskProductID === id && !isTaken(part)));
  // As they are listed now, whatever a download has changed meanwhile.
  const selected = marks.ids && parts.filter(({ taskProductID }) => marks.ids!.has(taskProductID));
  // While selecting, going back ends the selection first; otherwise this hook is given nothing to
  // do.
  useBackAction(selected ? marks.stop : null);
  // Keeps the rows as they were when checkout was pressed, so the open window goes on with the
  // same parts even if the selection shrinks behind it. Null means that the window is closed.
  const [checkingOut, setCheckingOut] = useState<WorkOrderPart[] | null>(null);

  // A search goes through all parts and isn't cut off, so a part beyond `LIST_MAX_LIMIT` can still
  // be found. A text of spaces counts as no search.
  const shown = searchText.trim()
    ? searchRows(parts, searchText, (part) => [part.name, part.number, part.unitOfMeasureName])
    : parts.slice(0, LIST_MAX_LIMIT);
  // Null for a part whose task isn't among those read; the cell then leaves the title out.
  const titleOf = ({ taskID }: WorkOrderPart) => {
    const task = value?.tasks.get(taskID);
    return task ? getTaskCellTitle(layout, task) : null;
  };

  // `selected` is null outside a selection but an empty array when nothing is picked yet, so the
  // bar below already changes at the start. On an error the list is emptied on purpose, as
  // `ReadState` with its retry appears only in place of rows. No `validateQuantities` is passed to
  // the checkout, so taking less than planned raises no question there.
  return (
    <Page>
      <BarredBody
        bar={
          <BottomContainer>
            {selected ? (
              <SelectionBar
                count={selected.length}
                onCancel={marks.stop}
                onCheckOut={() => setCheckingOut(selected)}
              />
            ) : (
              <Button
                text={translator('scenes.tools.inventory.checkoutparts')}
                buttonType={ButtonTypes.SECONDARY}
                onPress={marks.start}
              />
            )}
          </BottomContainer>
        }
      >
        <View style={[globalSS.ph16, globalSS.pv8]}>
          <SearchAndFilterComponent
            searchOnTextChangedEvent={setSearchText}
            filterLabels={partFilterLabels(filters)}
            showAllFilters={() => setIsFiltering(true)}
          />
        </View>
        <FlatListBase
          data={error ? [] : shown}
          extraData={selected}
          keyExtractor={({ taskProductID }) => taskProductID}
          renderItem={({ item }) => (
            <PartListCell
              part={item}
              taskTitle={titleOf(item)}
              isSelecting={selected !== null}
              isSelected={selected?.includes(item) ?? false}
              onPress={() => marks.toggle(item.taskProductID)}
            />
          )}
          ListEmptyComponent={<ReadState value={value} error={error} again={again} />}
          ListFooterComponent={searchText.trim() ? null : <ListFooterComponent count={shown.length} />}
          contentContainerStyle={[globalSS.ph16, globalSS.pt8]}
          keyboardDismissMode="on-drag"
        />
      </BarredBody>
      {isFiltering ? (
        <InventoryListFilters
          inventoryListFilters={filters}
          onFilterUpdated={setFilters}
          inventoryCount={parts.length}
          onModalCancel={() => setIsFiltering(false)}
        />
      ) : null}
      {checkingOut ? (
        <RenderModalView onBackPressed={() => setCheckingOut(null)}>
          <PartCheckoutModal
            taskParts={checkingOut}
            cancelCheckoutEvent={() => setCheckingOut(null)}
            checkoutCompleteEvent={() => {
              // Only a completed checkout ends the selection; cancelling closes the window and
              // leaves the picks for another try.
              marks.stop();
              setCheckingOut(null);
            }}
          />
        </RenderModalView>
      ) : null}
    </Page>
  );
}

interface SelectionBarProps {
  /**
   * Can fall to 0 without a press, when the last picked part is taken by somebody else.
   */
  count: number;
  onCancel: () => void;
  onCheckOut: () => void;
}

/**
 * At 0 the button is both disabled and without a handler, so the checkout can't open with no
 * parts. The count and the cancel label form one area to press.
 */
const SelectionBar = ({ count, onCancel, onCheckOut }: SelectionBarProps) => (
  <Row spaceBetween>
    <Pressable onPress={onCancel} style={globalSS.mr16}>
      <Text style={globalSS.fs3}>
        {translator('global.selected')}: {count}
      </Text>
      <Text style={globalSS.color_action}>{translator('global.cancel')}</Text>
    </Pressable>
    <Button
      text={translator('scenes.tools.inventory.checkout')}
      buttonType={ButtonTypes.SECONDARY}
      disabled={count === 0}
      onPress={count > 0 ? onCheckOut : undefined}
    />
  </Row>
);
