import { useState } from 'react';

import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { CreateNewPart } from '@/app/parts/create/CreateNewPart';
import type { CreateEntryProps } from '@/app/parts/create/CreateUoM';
import { translator } from '@/app/strings/translator';
import { type ChosenEntry, chosenEntry } from '@/app/widgets/pickers/pickerRows';
import { tables } from '@/KorvaneLib/Database/registry';

// What the pickers of a task can make. Their caller puts them into a window.

interface NamedEntryFormProps extends CreateEntryProps {
  texts: 'addtasktype' | 'addmaintenancemethod';
  create: (description: string) => Promise<ChosenEntry>;
}

function NamedEntryForm({ texts, create, onModalCancel, onAddPressed }: NamedEntryFormProps) {
  const [name, setName] = useState('');
  const [add, busy] = useAction(`${texts}.add`, async () => onAddPressed([await create(name)]));
  const text = (key: 'title' | 'add' | 'cancel' | 'name') => translator(`scenes.common.${texts}.${key}`);
  return (
    <RenderSaveHeaderScrollViewPage
      title={text('title')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={add}
      saveEnabled={name !== '' && !busy}
    >
      <CardNarrow>
        <CustomTextInput title={text('name')} value={name} onChangeText={setName} multiline />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

async function createTaskType(description: string): Promise<ChosenEntry> {
  const table = tables.TaskTypes;
  return chosenEntry(await table.saveEdited(null, { ...(await table.getNewRecord()), description }), table);
}

async function createMethod(description: string): Promise<ChosenEntry> {
  const table = tables.MaintenanceMethods;
  return chosenEntry(await table.saveEdited(null, { ...(await table.getNewRecord()), description }), table);
}

export const CreateTaskType = (props: CreateEntryProps) => (
  <NamedEntryForm {...props} texts="addtasktype" create={createTaskType} />
);

export const CreateMaintenanceMethodType = (props: CreateEntryProps) => (
  <NamedEntryForm {...props} texts="addmaintenancemethod" create={createMethod} />
);

export const CreateProduct = ({ onModalCancel, onAddPressed }: CreateEntryProps) => (
  <CreateNewPart
    onModalClose={onModalCancel}
    onAddPressed={({ productID, name }) => onAddPressed([{ id: productID!, name: name ?? '' }])}
  />
);
