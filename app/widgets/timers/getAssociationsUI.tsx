import type { ReactElement } from 'react';

import type { TimerFieldRules } from '@/app/constants/timerConfiguration';
import { separated } from '@/app/kit/layouts/dividers';
import type { SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import type { AutopopulateIDs } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { getSelectedWork, getWorkTypeRows, selectionsAfterPick } from './timerPickerRows';
import { type WorkTypeFilters, WorkTypeSelector } from './WorkTypeSelector';

interface AssociationsUIProps {
  /** The timer configuration's rules for the kinds of work. */
  associations: TimerFieldRules;
  selections: TimerSelections;
  /** Gets the kinds that a pick changed. */
  onChange: (changed: TimerSelections) => void;
  /** What the screen that opened the editor has settled. */
  autopopulateIDs?: AutopopulateIDs | null;
  hiddenKinds?: ReadonlySet<string>;
  /** To look at: all that is selected, whatever the rules say. */
  viewMode?: boolean;
  /** The field's `selectorID` is the kind. */
  onViewModePress?: SelectorSettings<object>['onViewModePress'];
  filters?: WorkTypeFilters | null;
}

/** The rows that say what a timer was spent on, with lines between them. */
export function getAssociationsUI(props: AssociationsUIProps): ReactElement[] {
  const { associations, selections, onChange, autopopulateIDs, hiddenKinds, filters } = props;
  if (props.viewMode) {
    const rows = getSelectedWork(selections).map(({ kind, items }, index) => (
      <WorkTypeSelector
        key={index}
        selectorID={kind}
        kind={kind}
        selections={{ ...selections, [kind]: items }}
        viewMode
        onViewModePress={props.onViewModePress}
      />
    ));
    return separated(rows);
  }
  const rows = getWorkTypeRows(associations, selections, autopopulateIDs ?? {}, hiddenKinds);
  return separated(
    rows.map(({ kind, isDisabled, isRequired, isMultiSelect }) => (
      <WorkTypeSelector
        key={kind}
        kind={kind}
        selections={selections}
        filters={filters}
        disabled={isDisabled}
        isReq={isRequired}
        isMultiSelect={isMultiSelect}
        onSelectionChanged={(picked) => onChange(selectionsAfterPick(kind, picked as never))}
      />
    )),
  );
}
