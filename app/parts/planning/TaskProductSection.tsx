/*
 * Lists the parts planned on a task with a quantity field for each, and opens the window that adds
 * more. Changed quantities and added parts are passed to the props. The window can be opened from
 * two sides, by the button in the header here or by the showAddPart prop, and both share one way
 * to close.
 */
import { useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { MapBase } from '@/app/kit/lists/MapBase';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { getPartsListForTasks } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';
import type { ProductUsageRow } from '@/KorvaneLib/Database/tables/inventory/ProductUsageTable';
import type { TaskProductRow as TaskProduct } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import { type PlannedParts, SelectedPartsList } from './SelectedPartsList';
import { TaskProductRow } from './TaskProductRow';

/**
 * What a save in the window hands over for a task: new usage rows and the purchase requests that
 * go with them.
 */
export type AddedTaskProducts = PlannedParts<WholeRow<ProductUsageRow>>;

interface TaskProductSectionProps {
  taskID: string;
  taskProducts?: readonly TaskProduct[];
  /** Opens the window in which parts are added. */
  showAddPart?: boolean;
  /** Gives false when it couldn't be stored. */
  onQuantityChanged: (part: TaskProduct, quantity: number | null) => unknown;
  /** The window stays open until it has ended, and also when it fails. */
  onProductsAddedEvent: (added: AddedTaskProducts) => unknown;
  /**
   * Must make showAddPart false again, as the window stays up while that prop is true.
   */
  clearShowAddPartEvent: () => void;
}

/** The parts planned on a task. The screen around stores what is changed and added here. */
export function TaskProductSection(props: TaskProductSectionProps) {
  const { taskID, taskProducts = [], showAddPart = false } = props;
  // Covers the opening by the header button; showAddPart is the parent's own switch beside it.
  const [isAdding, setIsAdding] = useState(false);
  // Resets both switches. The parent is told just when its prop is what holds the window open, so
  // closing after the header button doesn't call it.
  const close = () => {
    setIsAdding(false);
    if (showAddPart) props.clearShowAddPartEvent();
  };

  return (
    <Section>
      <SectionHeader
        sectionHeaderTitle={translator('global.entities.parts_plural')}
        actionTitle={translator('scenes.common.part.addpart')}
        actionTitleClickedEvent={() => setIsAdding(true)}
      />
      {taskProducts.length > 0 ? (
        <CardNarrow>
          <MapBase
            data={taskProducts}
            keyExtractor={({ taskProductID }) => taskProductID}
            renderItem={({ item }) => (
              <TaskProductRow
                product={item}
                onQuantityChanged={(quantity) => props.onQuantityChanged(item, quantity)}
              />
            )}
            ItemSeparatorComponent={Divider}
          />
        </CardNarrow>
      ) : null}
      {isAdding || showAddPart ? (
        <RenderModalView onBackPressed={close}>
          <SelectedPartsList
            entityTypeID={EntityTypeID.TASKS}
            associatedEntityTypeID={taskID}
            query={getPartsListForTasks(taskID)}
            onSelectedPartsListClose={close}
            onSelectedPartsListSavePressed={async (added) => {
              // The order matters: if storing fails, close isn't reached, and the window keeps
              // what was entered for another try.
              await props.onProductsAddedEvent(added);
              close();
            }}
          />
        </RenderModalView>
      ) : null}
    </Section>
  );
}
