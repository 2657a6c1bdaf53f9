import type { Dayjs } from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { WEEK_LENGTH } from '@/app/constants/limits';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { getTaskCellTitle } from '@/KorvaneLib/Database/tables/maintenance/taskCellText';
import type { AutopopulateIDs, TimerLink } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerAssociationView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';

/** The calendar reaches four weeks back and two ahead. */
export const CURRENT_WEEK = 4;
const WEEKS = 7;
export const MOST_LINES = 3;

type TaskCellLayout = Parameters<typeof getTaskCellTitle>[0];

export interface AssociationLine {
  type: string;
  value: string;
}

/** A timer of the employee, or one day of an event that he is planned for: that has no `employeeID`. */
export interface ShownTimer {
  timer: TimerAssociationView;
  lines: AssociationLine[];
  conflict: boolean;
  canSubmit: boolean;
}

export interface WeekDay {
  date: Dayjs;
  timers: ShownTimer[];
}

export const daysOf = (weekStart: Dayjs): Dayjs[] =>
  Array.from({ length: WEEK_LENGTH }, (_, day) => weekStart.add(day, 'day'));

/** The first day of each week of the calendar. */
export const calendarWeeks = (currentWeek: Dayjs): Dayjs[] =>
  Array.from({ length: WEEKS }, (_, week) => currentWeek.add(week - CURRENT_WEEK, 'week'));

/** What counts as hours: events don't. */
export const ownTimers = (days: readonly WeekDay[]): TimerAssociationView[] =>
  days.flatMap(({ timers }) => timers.map(({ timer }) => timer)).filter(({ employeeID }) => employeeID);

/** The work behind a timer, in the order of its card. What isn't on the device gives no line. */
async function getTimerAssociationsAndEntities(
  links: readonly TimerLink[],
  layout: TaskCellLayout,
): Promise<AssociationLine[]> {
  const { WorkOrders, Tasks, Jobs, Assignments, Asset } = tables;
  const idsOf = (entityTypeID: number) =>
    links
      .filter((link) => link.entityTypeID === entityTypeID && !link.customFieldID)
      .map((link) => link.entityID!);
  const linesOf = <View>(
    label: 'workorderabbreviation' | 'tasks' | 'jobs' | 'assignmentabbreviation' | 'assets',
    ids: string[],
    read: (id: string) => Promise<View | null>,
    title: (view: View) => string | null,
  ) =>
    ids.map(async (id) => {
      const view = await read(id);
      return view ? [{ type: translator(`global.entities.${label}`), value: title(view) ?? '' }] : [];
    });
  const assetIDs = idsOf(EntityTypeID.assets);
  const furtherAssets = assetIDs.length > 1 ? ` (+${assetIDs.length - 1})` : '';
  const lines = await Promise.all([
    ...linesOf(
      'workorderabbreviation',
      idsOf(EntityTypeID.WORK_ORDER),
      (id) => WorkOrders.getEntity(id),
      (row) => WorkOrders.getSelectionListItemTitle(row),
    ),
    ...linesOf(
      'tasks',
      idsOf(EntityTypeID.TASKS),
      (id) => Tasks.getKnownTaskView(id),
      (view) => getTaskCellTitle(layout, view),
    ),
    ...linesOf(
      'jobs',
      idsOf(EntityTypeID.JOBS),
      (id) => Jobs.getJobView(id),
      (view) => Jobs.getSelectionListItemTitle(view),
    ),
    ...linesOf(
      'assignmentabbreviation',
      idsOf(EntityTypeID.ASSIGNMENTS),
      (id) => Assignments.getAssignmentListView(id),
      (view) => Assignments.getSelectionListItemTitle(view),
    ),
    ...linesOf(
      'assets',
      assetIDs.slice(0, 1),
      (id) => Asset.getKnownAssetView(id),
      (view) => Asset.getSelectionListItemTitle({ ...view }) + furtherAssets,
    ),
  ]);
  return lines.flat().slice(0, MOST_LINES);
}

/** The seven days with all that their cards show. A timer belongs to the local day on which it begins. */
export async function readWeek(
  employeeID: string | null | undefined,
  weekStart: Dayjs,
  layout: TaskCellLayout,
): Promise<WeekDay[]> {
  const { Timers } = tables;
  const days = daysOf(weekStart);
  if (!employeeID) return days.map((date) => ({ date, timers: [] }));
  const bound = (weeks: number) => weekStart.add(weeks, 'week').toISOString();
  const [timers, events] = await Promise.all([
    // With the weeks around it: their timers may overlap those of this one.
    Timers.getTimerEmployeeAssociationViewsByEmployeeDates(employeeID, bound(-1), bound(2)),
    Timers.getEventTimerViewsByEmployeeDates(employeeID, bound(0), bound(1)),
  ]);
  const show = async (timer: TimerAssociationView): Promise<ShownTimer> => {
    const conflict = timers.includes(timer) && Timers.isConflictingTimer(timer, timers);
    const [lines, canSubmit] = await Promise.all([
      getTimerAssociationsAndEntities(timer.newTimerAssociations, layout),
      Timers.canSubmit(timer, conflict),
    ]);
    return { timer, lines, conflict, canSubmit };
  };
  return Promise.all(
    days.map(async (date) => {
      const ofDay = [...timers, ...events].filter(({ start, plannedStart }) =>
        date.isSame(start ?? plannedStart, 'day'),
      );
      return { date, timers: await Promise.all(ofDay.map(show)) };
    }),
  );
}

const presetNames: Record<number, keyof AutopopulateIDs> = {
  [EntityTypeID.JOBS]: 'jobID',
  [EntityTypeID.WORK_ORDER]: 'workOrderID',
  [EntityTypeID.TASKS]: 'taskID',
  [EntityTypeID.ASSIGNMENTS]: 'assignmentID',
};

/** The work that an event is planned for, which time booked on it is for as well. */
export function presetsOf(links: readonly TimerLink[]): AutopopulateIDs {
  const presets: AutopopulateIDs = {};
  for (const { entityTypeID, entityID } of links) {
    const name = presetNames[entityTypeID ?? 0];
    if (name) presets[name] = entityID;
  }
  return presets;
}
