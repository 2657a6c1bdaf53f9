/*
 * Counts each list of work orders in two ways, by countWorkOrders and by fetching its rows, and
 * reports where the two differ.
 */
import { countWorkOrders, listFilters } from '@/app/maintenance/workOrderCounts';
import { WOListType } from '@/app/constants/filterValues';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';

/** On the phone: the lists of work orders that hold another number of them than stands above them. */
export async function findWrongCounts(): Promise<string[]> {
  // Read once, so that both ways use the same person and filters.
  const { currentUser: user, workOrderFiltersReducer: filters } = store.getState();
  const findings: string[] = [];
  for (const board of await tables.Boards.getBoards()) {
    const counts = await countWorkOrders(board, user, filters);
    for (const kind of Object.values(WOListType)) {
      // The filters of the list come last, so they win over those the person has set.
      const rows = await tables.WorkOrders.getWorkOrderListFilter(board.boardID!, null, board.frequencyID, {
        ...filters,
        ...listFilters(kind, user),
      });
      // A count of 5 over 4 rows is a finding.
      if (rows.length === counts[kind]) continue;
      findings.push(`List ${kind} of "${board.name}" says ${counts[kind]} and holds ${rows.length}`);
    }
  }
  return findings;
}
