import { textsOf } from '@/app/strings/translator';
import { DueSection } from './DueSection';
import { FilterScreen } from './FilterScreen';
import type { FilterChanges, ShownFilters } from './ShownFilters';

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
  return (
    <FilterScreen
      filters={filters}
      sections={{
        asset: hideAsset ? [] : ['assets', 'assetGroups'],
        role: ['role'],
        additionalfilters: ['assignees', 'region', 'location', 'tags', 'source'],
      }}
      result={text('showwocount', { woCount: count })}
      filterChanged={filterChanged}
      onReset={onReset}
      onClose={onModalCancel}
    >
      <DueSection
        filters={filters}
        frequencyID={frequencyID}
        showCompletedToggle={showCompletedToggle}
        filterChanged={filterChanged}
      />
    </FilterScreen>
  );
}
