/*
 * Asks what a request is for in two steps, first the kind and then the one of that kind, whose row
 * appears once the kind is known. The choice itself lives in the parent's `item`, and changes go
 * up through `onChange` as partial items. Local state holds just which window is open and, on the
 * way to a task, the work order. `EntityPicker` turns the kind into the fitting picker.
 */
import { useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { POREntityTypeData } from '@/app/constants/purchaseOrderRequests';
import { SelectJob } from '@/app/inventory/pickers/SelectJob';
import { type PickedWorkOrder, SelectWorkOrder } from '@/app/inventory/pickers/SelectWorkOrder';
import { SelectWorkOrderTask } from '@/app/inventory/pickers/SelectWorkOrderTask';
import { Divider } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { SelectionList } from '@/app/widgets/pickers/SelectionList';
import { tables } from '@/KorvaneLib/Database/registry';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import { AssociationList } from './AssociationList';
import type { RequestItem } from './requests';

interface AssociationProps {
  item: RequestItem;
  onChange: (changes: Partial<RequestItem>) => void;
}

/** What a request is for: the kind, and then the one of that kind. */
export function AssociationRows({ item, onChange }: AssociationProps) {
  // One value for both windows, so they can't be open together.
  const [open, setOpen] = useState<'type' | 'entity' | null>(null);
  const close = () => setOpen(null);
  // Undefined while no known kind is set, which hides the second row and keeps its window shut.
  const type = POREntityTypeData.find(({ seededID }) => seededID === item.entityTypeID);
  const isChosen = Boolean(item.associatedEntityTypeID);

  return (
    <>
      <DetailSection
        title={translator('scenes.tools.purchaseorderrequests.association')}
        value={{ name: type?.displayValue }}
        isReq
        isRightIcon
        onPress={() => setOpen('type')}
      />
      {type ? (
        <>
          <Divider />
          <DetailSection
            title={type.displayValue}
            value={{ name: String(item.associatedEntityData?.name ?? '') }}
            isReq={!isChosen}
            showDefaultValue={!isChosen}
            isRightIcon
            onPress={() => setOpen('entity')}
          />
        </>
      ) : null}
      {open === 'type' ? (
        <AssociationList
          choices={POREntityTypeData}
          selectedID={item.entityTypeID}
          icon={Images.CLOSE}
          onClose={close}
          onSelectedItem={({ seededID }) => {
            // Picking the same kind again keeps the entity. The list has called `onClose` by now,
            // so the window closes all the same.
            if (seededID === item.entityTypeID) return;
            // Id and data belong to the old kind and go in the same change; otherwise a job's id
            // would stand beside the kind for tasks.
            onChange({ entityTypeID: seededID, associatedEntityTypeID: null, associatedEntityData: null });
          }}
        />
      ) : null}
      {open === 'entity' && type ? (
        <EntityPicker item={item} typeName={type.displayValue} onChange={onChange} onClose={close} />
      ) : null}
    </>
  );
}

function EntityPicker({
  item,
  typeName,
  onChange,
  onClose,
}: AssociationProps & { typeName: string; onClose: () => void }) {
  // For a task these two differ: `chosenID` is the task's id, while `shown` holds the id and name
  // of its work order.
  const { entityTypeID, associatedEntityTypeID: chosenID, associatedEntityData: shown } = item;
  // Lost when the window closes, as that unmounts the picker; opening it again starts at the work
  // orders.
  const [workOrder, setWorkOrder] = useState<PickedWorkOrder>();
  const titled = (name: string) => `${translator('global.select')} ${name}`;
  const header = (name: string) => ({ label: titled(name), iconLeft: Images.CLOSE, onCancel: onClose });
  // A missing id is stored as null, which the rows above take as nothing chosen.
  const choose = (id: string | null | undefined, data: RequestItem['associatedEntityData']) => {
    onClose();
    onChange({ associatedEntityTypeID: id ?? null, associatedEntityData: data });
  };

  const picker = () => {
    // The job is shown by its number, or by its name where the number is empty.
    if (entityTypeID === EntityTypeID.JOBS) {
      return (
        <SelectJob
          header={header(tables.Jobs.tableName)}
          selectedID={chosenID}
          onSelect={(job) => choose(job.jobID, { id: job.jobID, name: jobNumber(job) || job.name })}
        />
      );
    }
    // Employees get their own table and whatever kind remains gets the regions, so a new kind
    // needs a branch of its own. An emptied selection has no entry and clears both id and data.
    if (entityTypeID !== EntityTypeID.TASKS) {
      return (
        <SelectionList
          title={titled(typeName)}
          entityType={entityTypeID === EntityTypeID.EMPLOYEES ? tables.Employee : tables.Region}
          selectedItems={chosenID ? [{ id: chosenID, name: String(shown?.name ?? '') }] : []}
          onSelectedItem={([entry]) => choose(entry?.id, entry ? { id: entry.id, name: entry.name } : null)}
          onCancel={onClose}
        />
      );
    }
    // Choosing a work order closes nothing: it swaps the list for that order's tasks in the same
    // window. The `?? null` matters, since with undefined `usePick` would skip the tick.
    return workOrder ? (
      <SelectWorkOrderTask
        header={header(tables.Tasks.tableName)}
        workOrderDetails={workOrder}
        selectedID={chosenID}
        onSelect={({ taskID }) =>
          choose(taskID, { id: workOrder.workOrderID, name: workOrder.displayID || workOrder.name })
        }
      />
    ) : (
      <SelectWorkOrder
        header={header(tables.WorkOrders.tableName)}
        selectedID={shown?.id ?? null}
        onSelect={setWorkOrder}
      />
    );
  };
  // Going back leaves the whole window, from the tasks as well, and doesn't return to the work
  // orders.
  return <RenderModalView onBackPressed={onClose}>{picker()}</RenderModalView>;
}
