/*
 * Shows one row for the period or reading that limits the list, with switches below it, and opens
 * the fitting picker over them. The frequency and `completed` decide which filter field that row
 * reads and writes. All values live in the caller's filters: a change goes out as an object with
 * just the changed field and comes back through `filters`. The only state here is whether the
 * picker is open.
 */
import { useState } from 'react';

import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { DateRangeChoice, ReadingChoice } from '@/app/store/workOrderFilters';
import { textsOf, translateIfKey } from '@/app/strings/translator';
import { CustomDueDateComponent } from './CustomDueDateComponent';
import { DueAtSelectionModal } from './DueAtSelectionModal';
import { DueDateSelectionModal } from './DueDateSelectionModal';
import { dueFields } from './dueFields';
import { FilterSection } from '@/app/widgets/filters/FilterSection';
import { OverDueSwitch } from './OverDueSwitch';
import type { FilterChanges, ShownFilters } from './ShownFilters';

interface DueSectionProps {
  filters: ShownFilters;
  frequencyID?: string | null;
  showCompletedToggle?: boolean;
  filterChanged: (changes: FilterChanges) => void;
}

const text = textsOf('scenes.reliability.workordersfilters');

/**
 * The keys are the names of filter fields, so what dueFields gives as `missing` finds its text
 * directly.
 */
const missingTexts = {
  showMissingHrsDue: text('showmissinghrs'),
  showMissigMilesKmDue: text('showmissingmikm'),
};

/** When the listed work falls due, or, in a list of completed work, when it was done. */
export function DueSection({
  filters,
  frequencyID,
  showCompletedToggle = false,
  filterChanged,
}: DueSectionProps) {
  const [isPicking, setIsPicking] = useState(false);
  const { completed } = filters;
  // Names of filter fields, not values. They are used below as keys, both to read `filters` and to
  // build the changes.
  const { threshold, overdue, missing } = dueFields(frequencyID);
  const close = () => setIsPicking(false);
  // A choice in a picker also closes it. The custom date rows use the same way out, where closing
  // has no effect.
  const change = (changes: FilterChanges) => {
    close();
    filterChanged(changes);
  };

  // Completed work is always filtered by days, even on a board with reading thresholds. For open
  // work a threshold field takes the place of the due date.
  const readings = completed ? null : threshold;
  const days = completed ? 'completedOnDate' : 'dueDate';
  // Read even when a reading is shown instead, but then neither the row nor the picker uses it.
  const window = filters[days];
  // The window may come from either set of values, so both custom marks count. A reading rules the
  // date rows out.
  const isCustom =
    !readings && (window.value === DueDateValue.CUSTOM || window.value === CompletedDateValue.CUSTOM);
  // A switch that was never set shows as on. The first press then stores an explicit false.
  const toggle = (field: 'showComplete' | NonNullable<typeof missing> | typeof overdue, label: string) => (
    <OverDueSwitch
      showOverDueString={label}
      switchValue={filters[field] ?? true}
      onToggleChange={(value) => filterChanged({ [field]: value })}
    />
  );
  return (
    <>
      <FilterSection
        title={text(completed ? 'completed' : 'due')}
        subtitle={text(completed ? 'completesubtitle' : 'duesubtitle')}
      >
        <DetailSection
          title={text(completed ? 'completed' : 'due')}
          value={{ name: translateIfKey((readings ? filters[readings] : window).value) }}
          isRightIcon
          leftFlex
          onPress={() => setIsPicking(true)}
        />
        {isCustom ? (
          <CustomDueDateComponent window={window} onDateChanged={(changed) => change({ [days]: changed })} />
        ) : null}
        {completed ? null : toggle(overdue, text('showoverdue'))}
        {showCompletedToggle ? toggle('showComplete', text('showcomplete')) : null}
        {missing ? toggle(missing, missingTexts[missing]) : null}
      </FilterSection>
      {isPicking ? (
        <RenderModalView onBackPressed={close}>
          {readings ? (
            <DueAtSelectionModal
              frequencyID={frequencyID!}
              selectedItem={filters[readings]}
              onSelectedItem={(choice: ReadingChoice) => change({ [readings]: choice })}
              onCancel={close}
            />
          ) : (
            <DueDateSelectionModal
              selectedItem={window}
              isCompleted={completed}
              onSelectedItem={(choice: DateRangeChoice) => change({ [days]: choice })}
              onCancel={close}
            />
          )}
        </RenderModalView>
      ) : null}
    </>
  );
}
