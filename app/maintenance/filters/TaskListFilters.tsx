import { textsOf } from '@/app/strings/translator';
import { DueSection } from './DueSection';
import { FilterScreen } from './FilterScreen';
import type { FilterChanges, ShownFilters } from './ShownFilters';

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
  const change = (changes: FilterChanges) => onFilterUpdated({ ...filters, ...changes });
  return (
    <FilterScreen
      filters={filters}
      sections={{
        asset: hideAsset ? [] : ['assets', 'assetGroups'],
        additionalfilters: ['assignees', 'tags', 'source'],
      }}
      result={text('showtaskcount', { taskCount })}
      filterChanged={change}
      onReset={onResetFilterPressed}
      onClose={onModalCancel}
    >
      {hideDueFilter ? null : (
        <DueSection filters={filters} showCompletedToggle={showCompletedToggle} filterChanged={change} />
      )}
    </FilterScreen>
  );
}
