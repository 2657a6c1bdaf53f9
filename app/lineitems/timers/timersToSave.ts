import { Refusal } from '@/app/constants/refusal';
import { UNSUBMITTED } from '@/app/constants/timers';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { isLive, isValidTimer } from './timerEdits';
import { withCustomFields } from './timerWork';

/** Somebody has closed or entered hours while they were edited. */
interface RefusedTimers {
  refusal: Refusal;
  /** All hours of those people are as they are stored by now: the next save takes what was typed for the others. */
  timers: EditedTimer[];
}

/**
 * A new one stays where its person had no hours when the editor was opened, and has none by now: else it may be the other
 * half of a stored one, and would stand beside the whole.
 */
async function takeBack(timer: EditedTimer, timers: readonly EditedTimer[]): Promise<EditedTimer[]> {
  const { Timers } = tables;
  if (!timer.base) {
    const added = { ...timer, status: UNSUBMITTED, splitFrom: null };
    const before = timers.flatMap(({ base }) => base ?? []);
    const standsBeside = Timers.isConflictingTimer(added, before) || (await Timers.overlapsStored(added));
    return standsBeside ? [] : [added];
  }
  const base = { ...timer.base, ...(await Timers.getEntity(timer.timerID)) };
  const newTimerAssociations = timer.originalTimerAssociations;
  return [{ ...timer, ...base, base, newTimerAssociations, customFields: null }];
}

/** What the editor of all timers hands to its save; null when something is missing, of which the person has been told. */
export async function timersToSave(
  timers: readonly EditedTimer[],
  lineItem: LineItem,
  isStoredAtOnce = false,
): Promise<EditedTimer[] | RefusedTimers | null> {
  const { Timers } = tables;
  const complete = await Promise.all(timers.map((timer) => withCustomFields(timer, lineItem)));
  const changed = complete.filter((timer) => Timers.isChanged(timer));
  if (!changed.filter(isLive).every(isValidTimer)) return null;
  const whyRefused = (timer: EditedTimer) =>
    isStoredAtOnce
      ? Timers.whyRefused(timer)
      : Timers.whyClosed(timer.timerID, isLive(timer) ? {} : { deleted: 1 });
  const refusals = await Promise.all(changed.map(whyRefused));
  const [refusal] = refusals.filter((one) => one !== null);
  if (!refusal) return complete;
  const refused = changed.filter((_, index) => refusals[index]);
  const isTheirs = ({ employeeID }: EditedTimer) =>
    refused.some((timer) => isSameID(timer.employeeID, employeeID));
  const stored = await Promise.all(
    timers.map((timer) => (isTheirs(timer) ? takeBack(timer, timers) : [timer])),
  );
  const names = new Set(refused.map(({ employeeName }) => employeeName).filter(Boolean));
  return {
    refusal: new Refusal(refusal.title, [[...names].join(', '), refusal.message].join('\n\n')),
    timers: stored.flat(),
  };
}
