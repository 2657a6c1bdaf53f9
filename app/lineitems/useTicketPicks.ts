import { useEffect, useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { resetStateActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { updateFloatingButtonActionCreator } from '@/app/store/uiChanges';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { entryOf, type LaborEntry, type LineItem } from '@/app/widgets/lineitems/records';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { PreworkAuthorizationRow } from '@/KorvaneLib/Database/tables/jobs/PreworkAuthorizationsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TicketDraft } from './ticket/draft';
import { idOfRow, type LaborListRow } from './lists/listRules';
import { asEdited, linkedToJob } from './timers/timerEdits';

/** What a service ticket is made of, each in the order of picking. */
export interface TicketPicks {
  selectedLabor: LaborEntry[];
  selectedParts: LineItem[];
  selectedPreworkAuth: PreworkAuthorizationRow[];
  /** The ticket that these were on when the phone ended the app. */
  lost?: TicketDraft;
}

/** The line items with their hours. Those that were spent on two of them are one copy. */
async function withTimers({ Timers }: Tables, entries: readonly LaborEntry[]): Promise<LaborEntry[]> {
  const copies = new Map<string | null, EditedTimer>();
  const filled: LaborEntry[] = [];
  for (const entry of entries) {
    const { assignmentID, jobID } = entry.lineItem;
    const timers: EditedTimer[] = [];
    for (const timer of await Timers.getTimerEmployeeAssociationViewsByAssignment(assignmentID!)) {
      const copy = copies.get(timer.timerID) ?? (await linkedToJob(asEdited(timer), jobID));
      copies.set(timer.timerID, copy);
      timers.push(copy);
    }
    filled.push({ ...entry, timers });
  }
  return filled;
}

/** As the rows are now, less those that were cancelled or billed since they were picked. */
export async function readPicks(
  jobID: string,
  ids: readonly string[],
  within: Tables = tables,
): Promise<TicketPicks> {
  const { Assignments, PreworkAuthorizations } = within;
  const [labor, parts, authorizations] = await Promise.all([
    Assignments.getAssignments(jobID, { includeInProductionSchedule: 1 }),
    Assignments.getAssignments(jobID, { includeInProductionSchedule: 0 }),
    PreworkAuthorizations.getPreworkAuthorizations(jobID),
  ]);
  const pickedOf = <Item extends LaborListRow>(rows: Item[]) => {
    const open = new Map(rows.filter((row) => !row.serviceTicketID).map((row) => [idOfRow(row), row]));
    return ids.flatMap((id) => open.get(id) ?? []);
  };
  const withBase = (row: LineItemListRow) => ({ ...row, base: row });
  return {
    selectedLabor: await withTimers(within, pickedOf(labor).map(withBase).map(entryOf)),
    selectedParts: pickedOf(parts).map(withBase),
    selectedPreworkAuth: pickedOf(authorizations),
  };
}

function endTicketFlow(): void {
  // No screen reads this flag, neither here nor below.
  store.dispatch(updateFloatingButtonActionCreator(false));
  store.dispatch(resetStateActionCreator());
}

/** The mode in which a job's lists pick for a service ticket. Picks are ids: they outlive searches, filters and syncs. */
export function useTicketPicks(jobID: string, startsPicking: boolean) {
  const [picked, setPicked] = useState<readonly string[] | null>(startsPicking ? [] : null);
  const isPicking = picked !== null;
  // However the mode ends, with the screen too, no draft stays behind.
  useEffect(() => {
    if (!isPicking) return undefined;
    store.dispatch(updateFloatingButtonActionCreator(true));
    return endTicketFlow;
  }, [isPicking]);

  const { value: open = [] } = useRead(
    async () => (isPicking ? tables.Assignments.getUnbilled(jobID) : []),
    [jobID, isPicking, useChanges('Assignments')],
  );
  const counted = open.filter(({ assignmentID }) => picked?.includes(assignmentID!));
  const laborCount = counted.filter((row) => isSet(row.includeInProductionSchedule)).length;
  return {
    picked,
    laborCount,
    partsCount: counted.length - laborCount,
    start: () => setPicked([]),
    toggle: (id: string) =>
      setPicked((ids) => ids && (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id])),
    end: () => setPicked(null),
  };
}
