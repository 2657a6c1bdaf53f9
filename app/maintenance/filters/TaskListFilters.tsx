import { useState } from 'react';

import { textsOf, translator } from '@/app/strings/translator';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { DueSection } from './DueSection';
import { FilterCountRow } from './FilterCountRow';
import { FilterSection } from './FilterSection';
import type { FilterChanges, ShownFilters } from './ShownFilters';
import { type PickedField, WorkOrderFilterPicker } from './WorkOrderFilterPicker';

interface TaskListFiltersProps {
  filters: ShownFilters;
  /** How many tasks pass. */
  taskCount: number;
  hideAsset?: boolean;
  hideDueFilter?: boolean;
  showCompletedToggle?: boolean;
  /** Gets all filters after each choice. */
  onFilterUpdated: (filters: ShownFilters) => void;
  onResetFilterPressed: () => void;
  onModalCancel: () => void;
}

const text = textsOf('scenes.reliability.workordersfilters');

/** All filters of a task list. It holds no choice itself: what it shows comes back from the list. */
export function TaskListFilters({
  filters,
  taskCount,
  hideAsset = false,
  hideDueFilter = true,
  showCompletedToggle,
  onFilterUpdated,
  onResetFilterPressed,
  onModalCancel,
}: TaskListFiltersProps) {
  const [picked, setPicked] = useState<PickedField | null>(null);
  const change = (changes: FilterChanges) => onFilterUpdated({ ...filters, ...changes });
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
          result: text('showtaskcount', { taskCount }),
        }}
        onModalClosedEvent={onModalCancel}
        resetFiltersEvent={onResetFilterPressed}
      >
        {hideDueFilter ? null : (
          <DueSection filters={filters} showCompletedToggle={showCompletedToggle} filterChanged={change} />
        )}
        {hideAsset ? null : (
          <FilterSection title={text('asset')} subtitle={text('assetsubtitle')}>
            {row('assets', text('asset'), filters.assets, filters.assetSections)}
            {row('assetGroups', translator('global.entities.assetgroups_plural'), filters.assetGroups)}
          </FilterSection>
        )}
        <FilterSection title={text('additionalfilters')} subtitle={text('additionalfilterssubtitle')}>
          {row('assignees', text('assignee'), filters.assignees)}
          {row('tags', text('tags'), filters.tags)}
          {row('source', text('source'), filters.source, filters.integrationType)}
        </FilterSection>
      </FilterView>
      {picked ? (
        <WorkOrderFilterPicker
          field={picked}
          filters={filters}
          filterChanged={change}
          onClose={() => setPicked(null)}
        />
      ) : null}
    </>
  );
}
