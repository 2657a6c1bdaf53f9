/*
 * Gathers the rules that the week is held to, in three groups by when they can be asked. Each key
 * says in a sentence what must hold, and its function reads the phones and the office and gives
 * one text for each breach. An empty list means that the rule is kept.
 */
import type { Week } from '@/week/Week';
import { contactsOfClient } from './contactsOfClient';
import { staysDone } from './staysDone';
import { heldOnce } from './heldOnce';
import { holdsItsLists } from './holdsItsLists';
import { holdTheSame } from './holdTheSame';
import { hoursAgree } from './hoursAgree';
import { hoursCountOnce } from './hoursCountOnce';
import { hoursOutlivePlans } from './hoursOutlivePlans';
import { linkedOnce } from './linkedOnce';
import { noFormStaysOpen } from './noFormStaysOpen';
import { noShiftIsTooLong } from './noShiftIsTooLong';
import { nothingIsLost } from './nothingIsLost';
import { plannedIsThere } from './plannedIsThere';
import { programsReachMachines } from './programsReachMachines';
import { restsInPocket } from './restsInPocket';
import { staysOnPhone } from './staysOnPhone';
import { allIsCounted, billedIsTaken, noPartIsLost, usedIsPlannedAndTaken } from './parts';

/** Each gives what breaks it. Those of the day and the week look when all is sent and fetched. */
export type Rules = Readonly<Record<string, (week: Week) => Promise<string[]>>>;

/**
 * These must bear being asked while phones still have something to send. Some need more than one
 * look: holdsItsLists compares with what it saw the last time, so its first look at a phone finds
 * nothing.
 */
export const rulesOfMoment: Rules = {
  'What was stored on a phone stays there, whatever comes down': staysOnPhone,
  'What a phone has of the office stays there': holdsItsLists,
  'A submitted form stays submitted': staysDone('formSubmissions', 'isSubmitted'),
  'Finished work stays finished': staysDone('tasks', 'completedOn'),
  'A line item stays on its ticket': staysDone('assignments', 'serviceTicketID'),
  'What is planned with a signal is there': plannedIsThere,
  'A locked phone asks in vain only a few times': restsInPocket,
};

/**
 * Several of these set the phones against the office, so they need both to be up to date. An entry
 * not yet sent would make hoursAgree report hours that the office does not have. The count of
 * lists is asked through each phone's app, as it reads that phone's own store and tables.
 */
export const rulesOfDay: Rules = {
  'Nothing that was entered is missing, unless somebody changed it since or the person was told':
    nothingIsLost,
  'A week counts the hours that were entered, once': hoursAgree,
  'Hours count once': hoursCountOnce,
  'Entered hours outlive their plan': hoursOutlivePlans,
  'Nobody works for longer than a day': noShiftIsTooLong,
  'An entry has one job, on every phone, and counts once for each line item': linkedOnce,
  'What was typed in a form when the app ended is in a draft': noFormStaysOpen,
  'What lies at a place, is out and was used is what there was': noPartIsLost,
  'What people have taken and brought back is counted once': allIsCounted,
  'What customers have signed for has left the stock, once': billedIsTaken,
  'What was used for a task is what was planned and taken': usedIsPlannedAndTaken,
  'Each list holds what its count says': async ({ phones }) =>
    (await Promise.all(phones.map(({ app }) => app.findWrongCounts()))).flat(),
  'The contacts of a job are those of its client': contactsOfClient,
  'Everybody has a certification once': heldOnce,
};

/**
 * The widest comparisons come last. holdTheSame sets up a new phone for each one in the week and
 * reads its tables in full, and whatever is still unsent would show as a difference.
 */
export const rulesOfWeek: Rules = {
  'Each machine that follows a program has each of its parts once': programsReachMachines,
  'Both phones and the office hold the same': holdTheSame,
};
