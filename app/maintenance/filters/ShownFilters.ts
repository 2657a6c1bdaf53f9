import type { PickedItem } from '@/app/store/Row';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';

/** What the filter screens show, of a board's list or of an asset's. */
export interface ShownFilters extends SharedWorkOrderFilters {
  assetGroups?: PickedItem[];
  showComplete?: boolean;
}

/** The fields that a choice sets. It counts at once. */
export type FilterChanges = Partial<Omit<ShownFilters, 'completed'>>;
