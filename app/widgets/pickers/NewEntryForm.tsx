/*
 * Shows a form with a single name field and saves it as a new row of the given table. The saved
 * row is turned into a picker entry and handed to onAddPressed. The form doesn't close itself;
 * that is left to its caller.
 */
import { useState } from 'react';

import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { translator } from '@/app/strings/translator';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { CreateEntryProps } from './ChoicePicker';
import { chosenEntry } from './pickerRows';

interface NewEntryFormProps extends CreateEntryProps {
  table: Table;
  /** Holds the name. */
  column: string;
  title: string;
  /** The group of its other texts. */
  texts: 'addproductcategories' | 'addtasktype' | 'addmaintenancemethod';
}

/** Adds a row that has a name and nothing else. */
export function NewEntryForm({
  table,
  column,
  title,
  texts,
  onModalCancel,
  onAddPressed,
}: NewEntryFormProps) {
  const [name, setName] = useState('');
  // If saving throws, onAddPressed isn't reached, so no entry is reported that was not stored.
  const [add] = useAction(`NewEntryForm.add ${table.tableName}`, async () => {
    // The name comes after the table's defaults so that it overrides them. The entry is built from
    // the row that saveEdited returns, not from the typed text.
    const row = await table.saveEdited(null, { ...(await table.getNewRecord()), [column]: name });
    onAddPressed([chosenEntry(row, table)]);
  });
  // The texts group picks the wording: 'addtasktype' with 'name' reads
  // scenes.common.addtasktype.name.
  const text = (key: 'add' | 'cancel' | 'name') => translator(`scenes.common.${texts}.${key}`);
  return (
    <RenderSaveHeaderScrollViewPage
      title={title}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      input={name}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={add}
      saveEnabled={name !== ''}
    >
      <CardNarrow>
        <CustomTextInput title={text('name')} value={name} onChangeText={setName} multiline />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}
