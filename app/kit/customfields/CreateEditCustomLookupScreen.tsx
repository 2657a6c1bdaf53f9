/*
 * Shows a form with one text field and saves what is typed as a new value of a custom list. A
 * fresh record is read first, and saving stays disabled until it is there. Saving then checks for
 * empty text and for a duplicate, writes the record and hands the same object to the parent. If
 * the read fails, the field gives way to a message that can start the read again.
 */
import { useState } from 'react';

import { tables } from '../../../KorvaneLib/Database/registry';
import type { AnyRow } from '../../../KorvaneLib/Database/conversions';
import { newUUID } from '../../../platform/uuid';
import { showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';
import { preventDoubleTap } from '../hooks/preventDoubleTap';
import { useRead } from '../hooks/useRead';
import { CustomTextInput } from '../inputs/CustomTextInput';
import { CardNarrow } from '../layouts/CardNarrow';
import { RenderSaveHeaderScrollViewPage } from '../layouts/RenderSaveHeaderScrollViewPage';
import { ReadFailure } from '../lists/ReadFailure';
import type { CreateNewScreenProps } from '../pickers/SelectionListAdvanced';

interface CreateEditCustomLookupScreenProps extends CreateNewScreenProps<AnyRow> {
  customLookupID: string;
}

/**
 * Neither request needs the other's result, so they run side by side, and if one fails the whole
 * preparation fails.
 */
async function prepareValue(customLookupID: string): Promise<AnyRow> {
  const table = tables.CustomLookupValues;
  const [row, displayOrder] = await Promise.all([
    table.getNewRecord(),
    table.getNextSortOrder(customLookupID),
  ]);
  // The fields set here come after the spread, so they win over the defaults of the new record.
  // The stored value is a new UUID, while the text that people read is added when saving.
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
  const [saving, setSaving] = useState(false);

  const save = async () => {
    if (!prepared) return;
    // Spaces alone count as empty.
    if (!displayValue.trim()) {
      showAutoDismissAlert(
        translator('utils.alerts.title.requiredfieldmissing'),
        translator('utils.alerts.messages.requiredfieldmissing', { fieldName: translator('global.value') }),
      );
      return;
    }
    // Set before the first wait, so the save button is disabled while the check and the write are
    // running.
    setSaving(true);
    try {
      const table = tables.CustomLookupValues;
      // Asked within the one list, so the same text may stand in another list.
      if (await table.displayValueExists(customLookupID, displayValue)) {
        const kind = { categoryType: 'Value' };
        showAutoDismissAlert(
          translator('utils.alerts.title.duplicateentry', kind),
          translator('utils.alerts.messages.duplicateentrymsg', kind),
        );
        return;
      }
      const row = { ...prepared, displayValue };
      await table.saveEntity(row);
      onSave(row);
    } catch {
      // The form stays open with its text, so the person can try again.
      showAutoDismissAlert(
        translator('utils.alerts.title.posterror'),
        translator('utils.alerts.messages.savefailed'),
      );
    } finally {
      // Runs after the early return for a duplicate too, or the button would stay disabled.
      setSaving(false);
    }
  };

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={translator('global.newvalue')}
      onCancelPressed={onCancel}
      onSavePressed={preventDoubleTap(save)}
      saveEnabled={Boolean(prepared) && !saving}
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
