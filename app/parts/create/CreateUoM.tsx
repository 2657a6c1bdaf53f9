/*
 * Holds the two texts of a new unit in local state, stores them as one row and hands that row to
 * the caller in the form a picker uses. Closing the window is left to the caller.
 */
import { useState } from 'react';

import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';
import type { CreateEntryProps } from '@/app/widgets/pickers/ChoicePicker';
import { chosenEntry } from '@/app/widgets/pickers/pickerRows';
import { tables } from '@/KorvaneLib/Database/registry';

const text = textsOf('scenes.common.adduom');
/**
 * Counted in code points, because the input spreads the text into an array before cutting it.
 * "kilograms" becomes "kilogram", and a character made of two UTF-16 units counts once and is
 * never split.
 */
const ABBREVIATION_LENGTH = 8;

/** Adds a unit of measure. Its caller puts it into a window. */
export function CreateUoM({ onModalCancel, onAddPressed }: CreateEntryProps) {
  const [name, setName] = useState('');
  const [abbreviation, setAbbreviation] = useState('');
  const [add] = useAction('CreateUoM.add', async () => {
    // With either text empty a press on add ends here without a message: no row is stored and the
    // caller isn't told.
    if (!name || !abbreviation) return;
    const table = tables.UnitsOfMeasure;
    // The typed texts come after the spread so that they replace the values of the new record.
    const unit = await table.saveEdited(null, { ...(await table.getNewRecord()), name, abbreviation });
    onAddPressed([chosenEntry(unit, table)]);
  });

  return (
    <RenderSaveHeaderScrollViewPage
      title={text('uomtitle')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      input={[name, abbreviation]}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={add}
    >
      <CardNarrow>
        <CustomTextInput title={text('name')} value={name} onChangeText={setName} multiline required />
        <Divider />
        <CustomTextInput
          title={text('abbreviation')}
          value={abbreviation}
          textValidationFunction={(_, typed) => [...typed].slice(0, ABBREVIATION_LENGTH).join('')}
          onChangeText={setAbbreviation}
          multiline
          required
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}
