/*
 * Forms that create a task type, a maintenance method or a product from within a picker. They
 * share `CreateEntryProps`, so a picker can use them interchangeably.
 */
import { CreateNewPart } from '@/app/parts/create/CreateNewPart';
import { translator } from '@/app/strings/translator';
import type { CreateEntryProps } from '@/app/widgets/pickers/ChoicePicker';
import { NewEntryForm } from '@/app/widgets/pickers/NewEntryForm';
import { tables } from '@/KorvaneLib/Database/registry';

// What the pickers of a task can make. Their caller puts them into a window.

export const CreateTaskType = (props: CreateEntryProps) => (
  <NewEntryForm
    {...props}
    table={tables.TaskTypes}
    column="description"
    title={translator('scenes.common.addtasktype.title')}
    texts="addtasktype"
  />
);

/**
 * The props are spread first, so the table, column and texts set here win over any of the same
 * name.
 */
export const CreateMaintenanceMethodType = (props: CreateEntryProps) => (
  <NewEntryForm
    {...props}
    table={tables.MaintenanceMethods}
    column="description"
    title={translator('scenes.common.addmaintenancemethod.title')}
    texts="addmaintenancemethod"
  />
);

/**
 * The part form answers with a product, while pickers expect a list of choices, so it is wrapped
 * as a list of one. A product without a name gets an empty one.
 */
export const CreateProduct = ({ onModalCancel, onAddPressed }: CreateEntryProps) => (
  <CreateNewPart
    onModalClose={onModalCancel}
    onAddPressed={({ productID, name }) => onAddPressed([{ id: productID!, name: name ?? '' }])}
  />
);
