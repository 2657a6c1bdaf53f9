import { useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { MapBase } from '@/app/kit/lists/MapBase';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { getPartsListForTasks } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';
import type { ProductUsageRow } from '@/KorvaneLib/Database/tables/inventory/ProductUsageTable';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import { type PlannedParts, SelectedPartsList } from './SelectedPartsList';

/** `changed`: its total was edited and isn't stored yet. */
export type EditedTaskProduct = TaskProductRow & { changed?: boolean };

export type AddedTaskProducts = PlannedParts<WholeRow<ProductUsageRow>>;

interface TaskProductSectionProps {
  taskID: string;
  taskProducts?: readonly EditedTaskProduct[];
  /** Opens the window in which parts are added. */
  showAddPart?: boolean;
  onProductChangedEvent: (product: EditedTaskProduct) => void;
  onProductVolumeFocusLostEvent: (product: EditedTaskProduct) => void;
  /** The window stays open until it has ended, and also when it fails. */
  onProductsAddedEvent: (added: AddedTaskProducts) => unknown;
  clearShowAddPartEvent: () => void;
}

/** The parts planned on a task. The screen around stores what is changed and added here. */
export function TaskProductSection(props: TaskProductSectionProps) {
  const { taskID, taskProducts = [], showAddPart = false } = props;
  const [isAdding, setIsAdding] = useState(false);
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
              <DetailInputSection2
                title={item.name ?? ''}
                value={item.totalVolumeUsed}
                valueTypeLabel={item.unitOfMeasureName ?? undefined}
                isReq
                onValueChangedEvent={(value) =>
                  props.onProductChangedEvent({ ...item, totalVolumeUsed: toNumber(value), changed: true })
                }
                focusLostEvent={() => props.onProductVolumeFocusLostEvent(item)}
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
              await props.onProductsAddedEvent(added);
              close();
            }}
          />
        </RenderModalView>
      ) : null}
    </Section>
  );
}
