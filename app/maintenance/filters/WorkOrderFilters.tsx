import { useState } from 'react';

import { textsOf, translator } from '@/app/strings/translator';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { DueSection } from './DueSection';
import { FilterCountRow } from './FilterCountRow';
import { FilterSection } from './FilterSection';
import type { FilterChanges, ShownFilters } from './ShownFilters';
import { type PickedField, WorkOrderFilterPicker } from './WorkOrderFilterPicker';

interface WorkOrderFiltersProps {
  workOrderFilters: ShownFilters;
  /** Of the board; without one work falls due by date. */
  frequencyID?: string | null;
  /** For the lists of one asset. */
  hideAsset?: boolean;
  showCompletedToggle?: boolean;
  /** How many work orders pass. */
  count: number;
  /** Gets each choice at once. */
  filterChanged: (changes: FilterChanges) => void;
  onReset: () => void;
  onModalCancel: () => void;
}

const text = textsOf('scenes.reliability.workordersfilters');

/** All filters of a work-order list. It holds no choice itself: what it shows comes back from the list. */
export function WorkOrderFilters({
  workOrderFilters: filters,
  frequencyID,
  hideAsset = false,
  showCompletedToggle,
  count,
  filterChanged,
  onReset,
  onModalCancel,
}: WorkOrderFiltersProps) {
  const [picked, setPicked] = useState<PickedField | null>(null);
  const row = (field: PickedField, title: string, ...lists: (readonly unknown[] | undefined)[]) => (
    <FilterCountRow title={title} lists={lists} onPress={() => setPicked(field)} />
  );
  return (
    <>
      <FilterView
        texts={{
          title: text('filter'),
          close: text('close'),
          reset: text('resetfilters'),
          result: text('showwocount', { woCount: count }),
        }}
        onModalClosedEvent={onModalCancel}
        resetFiltersEvent={onReset}
      >
        <DueSection
          filters={filters}
          frequencyID={frequencyID}
          showCompletedToggle={showCompletedToggle}
          filterChanged={filterChanged}
        />
        {hideAsset ? null : (
          <FilterSection title={text('asset')} subtitle={text('assetsubtitle')}>
            {row('assets', text('asset'), filters.assets, filters.assetSections)}
            {row('assetGroups', translator('global.entities.assetgroups_plural'), filters.assetGroups)}
          </FilterSection>
        )}
        <FilterSection title={text('role')} subtitle={text('rolesubtitle')}>
          {row('role', text('roles'), filters.role)}
        </FilterSection>
        <FilterSection title={text('additionalfilters')} subtitle={text('additionalfilterssubtitle')}>
          {row('assignees', text('assignee'), filters.assignees)}
          {row('region', text('region'), filters.region)}
          {row('location', text('location'), filters.location)}
          {row('tags', text('tags'), filters.tags)}
          {row('source', text('source'), filters.source, filters.integrationType)}
        </FilterSection>
      </FilterView>
      {picked ? (
        <WorkOrderFilterPicker
          field={picked}
          filters={filters}
          filterChanged={filterChanged}
          onClose={() => setPicked(null)}
        />
      ) : null}
    </>
  );
}
