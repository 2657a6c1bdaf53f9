/*
 * Builds the supporting assets row of a timer. `getSupportingAssetRow` decides from the rules and
 * the selections whether it appears and how it behaves, and a pick goes back to the caller through
 * `selectionsAfterPick`.
 */
import type { ReactElement } from 'react';

import { ADDITIONAL_FIELDS } from '@/app/constants/timerAssociations';
import type { TimerFieldRules } from '@/app/constants/timerConfiguration';
import { translator } from '@/app/strings/translator';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { getSupportingAssetRow, selectionsAfterPick } from './timerPickerRows';

interface AdditionalFieldsUIProps {
  /** The timer configuration's rules for supporting assets. */
  additionalFields?: TimerFieldRules | null;
  /** The supporting assets. */
  selections: TimerSelections;
  /**
   * The value is built from the pick alone, without the present selections, so callers shouldn't
   * expect the other kinds in it.
   */
  onChange: (changed: TimerSelections) => void;
}

/** The row of the assets that were used for the work; null when there is nothing to show. */
export function getAdditionalFieldsUI({
  additionalFields,
  selections,
  onChange,
}: AdditionalFieldsUIProps): ReactElement | null {
  // Null or missing rules become an empty object, which leaves the selections as the only other
  // thing that can call for a row.
  const row = getSupportingAssetRow(additionalFields ?? {}, selections);
  return row ? (
    <DefaultSelector
      entityType={tables.Asset}
      title={translator('scenes.time.supportingassets')}
      selectedItems={selections[ADDITIONAL_FIELDS.ASSETS] as AnyRow[] | undefined}
      disabled={row.isDisabled}
      isReq={row.isRequired}
      isMultiSelect={row.isMultiSelect}
      onSelectionChanged={(picked) =>
        onChange(selectionsAfterPick(ADDITIONAL_FIELDS.ASSETS, picked as never))
      }
    />
  ) : null;
}
