import type { Refusal } from '@/app/constants/refusal';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { isLive, isValidTimer } from './timerEdits';
import { withCustomFields } from './timerWork';

/** A timer that the office has closed while it was edited. */
export interface ClosedTimer {
  timer: EditedTimer;
  refusal: Refusal;
  /** Then the next save takes what was typed for the others. */
  canBeTakenBack: boolean;
}

/** What the editor of all timers hands to its save; null when something is missing, of which the person has been told. */
export async function timersToSave(
  timers: readonly EditedTimer[],
  lineItem: LineItem,
): Promise<EditedTimer[] | ClosedTimer | null> {
  const complete = await Promise.all(timers.map((timer) => withCustomFields(timer, lineItem)));
  const changed = complete.filter((timer) => tables.Timers.isChanged(timer));
  if (!changed.filter(isLive).every(isValidTimer)) return null;
  for (const timer of changed) {
    const refusal = await tables.Timers.whyClosed(timer.timerID, isLive(timer) ? {} : { deleted: 1 });
    // Where the person has a new timer too, it may be the other half of this one, and would stand beside the whole.
    const canBeTakenBack = timers.every(
      ({ base, employeeID }) => base || !isSameID(employeeID, timer.employeeID),
    );
    if (refusal) return { timer, refusal, canBeTakenBack };
  }
  return complete;
}
