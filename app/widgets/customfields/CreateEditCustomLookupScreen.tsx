/*
 * Adds one value to the lookup list that `customLookupID` names. On opening, a record is prepared
 * with its defaults, its place in the order and a fresh `value`; the person types just the display
 * text. Saving is enabled once that record is there, refuses a blank or duplicate text, and hands
 * the saved row to `onSave`. A refusal shows an alert and returns before `onSave`, with the typed
 * text kept.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { translator } from '@/app/strings/translator';
import type { CreateNewScreenProps } from '@/app/widgets/pickers/SelectionListAdvanced';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { newUUID } from '@/platform/uuid';

interface CreateEditCustomLookupScreenProps extends CreateNewScreenProps<AnyRow> {
  customLookupID: string;
}

async function prepareValue(customLookupID: string) {
  const table = tables.CustomLookupValues;
  // Neither read needs the other's result, so they run together. If one fails, the preparation
  // fails as a whole and `ReadFailure` takes the place of the input.
  const [row, displayOrder] = await Promise.all([
    table.getNewRecord(),
    table.getNextSortOrder(customLookupID),
  ]);
  // A field's answer stores `value`, not the text that people see, so it gets a UUID of its own.
  return { ...row, customLookupID, displayOrder, value: newUUID() };
}

/** Adds a value to a list of the company's. */
export function CreateEditCustomLookupScreen({
  customLookupID,
  onSave,
  onCancel,
}: CreateEditCustomLookupScreenProps) {
  const [displayValue, setDisplayValue] = useState('');
  const { value: prepared, error, again } = useRead(() => prepareValue(customLookupID), [customLookupID]);

  const [save] = useAction('CreateEditCustomLookupScreen.save', async () => {
    if (!prepared) return;
    if (!displayValue.trim()) {
      showAutoDismissAlert(
        translator('utils.alerts.title.requiredfieldmissing'),
        translator('utils.alerts.messages.requiredfieldmissing', { fieldName: translator('global.value') }),
      );
      return;
    }
    const table = tables.CustomLookupValues;
    // The list's test has `red` refused while `Red ` is stored: a change of case or a trailing
    // space makes no new value.
    if (await table.displayValueExists(customLookupID, displayValue)) {
      const kind = { categoryType: 'Value' };
      showAutoDismissAlert(
        translator('utils.alerts.title.duplicateentry', kind),
        translator('utils.alerts.messages.duplicateentrymsg', kind),
      );
      return;
    }
    onSave(await table.saveEdited(null, { ...prepared, displayValue }));
  });

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={translator('global.newvalue')}
      input={displayValue}
      onCancelPressed={onCancel}
      onSavePressed={save}
      saveEnabled={Boolean(prepared)}
    >
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <CardNarrow>
          <CustomTextInput
            title={translator('global.value')}
            value={displayValue}
            onChangeText={setDisplayValue}
            required
          />
        </CardNarrow>
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}
