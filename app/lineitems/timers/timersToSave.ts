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

/**
 * What the editor of all timers hands to its save; null when something is missing, of which the person has been told. One
 * that the office has closed and the person has left alone stays as it is, without the link to its job that comes by
 * itself, and doesn't hold up the others.
 */
export async function timersToSave(
  timers: readonly EditedTimer[],
  lineItem: LineItem,
  isTouched: (timer: EditedTimer) => unknown,
): Promise<EditedTimer[] | ClosedTimer | null> {
  const complete = await Promise.all(timers.map((timer) => withCustomFields(timer, lineItem)));
  if (!complete.filter(isLive).every(isValidTimer)) return null;
  const saved: EditedTimer[] = [];
  for (const timer of complete) {
    const refusal = await tables.Timers.whyClosed(timer.timerID, isLive(timer) ? {} : { deleted: 1 });
    if (refusal && isTouched(timer)) {
      // Where the person has a new timer too, it may be the other half of this one, and would stand beside the whole.
      const canBeTakenBack = timers.every(
        ({ base, employeeID }) => base || !isSameID(employeeID, timer.employeeID),
      );
      return { timer, refusal, canBeTakenBack };
    }
    saved.push(refusal ? { ...timer, newTimerAssociations: timer.originalTimerAssociations } : timer);
  }
  return saved;
}
