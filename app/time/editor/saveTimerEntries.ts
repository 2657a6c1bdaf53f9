import dayjs from 'dayjs';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { forgetInput } from '@/KorvaneLib/Database/keptInput';
import { inTransaction, tables, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { keptPunchID } from './keptPunch';
import type { TimerEditorEntry } from './timerEditorEntry';

export interface SaveSettings {
  userID: string;
  eventTimerID?: string | null;
  autosave: boolean;
}

/** `newTimer` marks the durations that a split has made, where they are handed back unsaved. */
export type TimerFromEditor = EditedTimer & { newTimer?: boolean };

/** The person is told what is wrong with the first duration that can't be saved. */
export function validate(entries: readonly TimerEditorEntry[]): boolean {
  return entries.every(
    (entry) =>
      tables.Timers.hasPossibleTimes(entry.timerObject) &&
      tables.Timers.validateTimer(entry.timerObject, entry),
  );
}

/** The same for a timer that nobody has begun. */
export function hasStart({ timerObject }: TimerEditorEntry): boolean {
  if (timerObject.start || timerObject.plannedStart) return true;
  showAutoDismissAlert(
    translator('utils.alerts.title.validationerror'),
    translator('utils.alerts.messages.clockin'),
  );
  return false;
}

const todayAt = (hour: number) => serverTime(dayjs().startOf('day').hour(hour).toDate());

/** The first duration carries the punch locations. */
function withLocations(entry: TimerEditorEntry): TimerEditorEntry {
  const { locationIn, locationOut } = entry.punched ?? {};
  const timerObject = {
    ...entry.timerObject,
    updatedOn: serverTime(),
    ...(locationIn && { locationIDIn: locationIn.locationID }),
    ...(locationOut && { locationIDOut: locationOut.locationID }),
  };
  return { ...entry, timerObject };
}

/** A line item that was made in the editor lasts as long as the durations that are spent on it. */
function withLineItemTimes(entry: TimerEditorEntry, entries: readonly TimerEditorEntry[]): TimerEditorEntry {
  const [lineItem, ...others] = entry.associationTypes[WORK_TYPES.ASSIGNMENTS] ?? [];
  if (!lineItem?.pendingSave) return entry;
  const timers = entries
    .filter((one) =>
      isSameID(one.associationTypes[WORK_TYPES.ASSIGNMENTS]?.[0]?.assignmentID, lineItem.assignmentID),
    )
    .map(({ timerObject }) => timerObject);
  const inOrder = (times: (string | null | undefined)[]) =>
    times.filter(Boolean).sort((one, other) => dayjs(one).diff(other));
  const start = inOrder(timers.map((timer) => timer.start))[0] ?? todayAt(8);
  // Somebody may clock in after the usual end of the day.
  const end =
    inOrder(timers.map((timer) => timer.end)).at(-1) ??
    (dayjs(start).isAfter(todayAt(17)) ? start : todayAt(17));
  const timed = { ...lineItem, start, end };
  return {
    ...entry,
    associationTypes: { ...entry.associationTypes, [WORK_TYPES.ASSIGNMENTS]: [timed, ...others] },
  };
}

async function store(
  { Timers, TimerAssociations, AssignmentComments }: Tables,
  entry: TimerEditorEntry,
  { userID, eventTimerID }: SaveSettings,
): Promise<TimerFromEditor> {
  const saved = await Timers.saveTimerAndAssociations(entry.timerObject, entry, userID);
  if (eventTimerID) {
    const planned = await TimerAssociations.createEventTimerAssociation(saved, eventTimerID, userID);
    await TimerAssociations.saveAllTimerAssociations(saved, null, [planned]);
  }
  const comments = [...entry.newAssignmentComments, entry.typedComment]
    .filter((comment) => comment?.comment?.trim())
    .map(async (comment) => ({ ...(await AssignmentComments.getNewRecord()), ...comment }));
  await AssignmentComments.saveAssignmentComments(await Promise.all(comments));
  return saved;
}

/** What `saveTimerEmployeeAssociationView` takes. */
async function asView(
  { TimerAssociations }: Tables,
  entry: TimerEditorEntry,
  { userID, eventTimerID }: SaveSettings,
): Promise<TimerFromEditor> {
  const { timerObject, customFields } = entry;
  return {
    ...timerObject,
    customFields,
    ...(customFields.length > 0 && { fieldValues: customFields.map(({ fieldValue }) => fieldValue) }),
    timeEntryTimerTags: entry.timerTags,
    originalTimerAssociations: entry.originalTimerAssociations,
    newTimerAssociations: [
      ...(await TimerAssociations.getLinksAfterEdit(timerObject, entry, userID)),
      ...(eventTimerID
        ? [await TimerAssociations.createEventTimerAssociation(timerObject, eventTimerID, userID)]
        : []),
    ],
  };
}

/**
 * Stores all durations or none, and gives them. Without `autosave` only the punch locations are stored, and the timers
 * are the caller's to save. Refused when the timer has been closed meanwhile.
 */
export function saveTimerEntries(
  first: TimerEditorEntry,
  further: readonly TimerEditorEntry[],
  settings: SaveSettings,
): Promise<TimerFromEditor[]> {
  const finish = settings.autosave ? store : asView;
  return inTransaction(async (tables) => {
    const { timerID } = first.timerObject;
    await tables.Timers.refuseIfClosed(timerID);
    await forgetInput(keptPunchID(timerID!), tables.Timers.db);
    for (const location of Object.values(first.punched ?? {}))
      await tables.Location.saveEntity({ ...location });
    const entries = [withLocations(first), ...further];
    const timers: TimerFromEditor[] = [];
    for (const entry of entries) {
      timers.push({
        ...(await finish(tables, withLineItemTimes(entry, entries), settings)),
        ...(!settings.autosave && entry !== entries[0] && { newTimer: true }),
      });
    }
    return timers;
  });
}
